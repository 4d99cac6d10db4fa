#pragma once

// Refusals that several request builders share. They answer 0 when nothing is missing, else the crystals that
// the player lacks plus 10.

int crystalRefusal(int price);

// Finishing a job at once costs a crystal for each minute that it has begun.
int finishNowRefusal(int secondsLeft);
