#pragma once

// Rankings, members and letters come from the server in pages of twenty, counted from 1. It tells of five.
constexpr int kRowsOfPage = 20, kMostPages = 5;
