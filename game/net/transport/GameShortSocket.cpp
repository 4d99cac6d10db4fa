#include "game/net/transport/GameShortSocket.h"

void GameShortSocket::setIP(std::string_view host) {
    _gameServer.host = host;
    _toListService = false;
}

void GameShortSocket::setport(int port) {
    _gameServer.port = port;
    _toListService = false;
}

void GameShortSocket::setIPGetServer(std::string_view host) {
    _listService.host = host;
    _toListService = true;
}

void GameShortSocket::setportGetServer(int port) {
    _listService.port = port;
    _toListService = true;
}

void GameShortSocket::setsenddata(std::string_view message, const RequestArguments& arguments) {
    giveUp();
    const Target& target = _toListService ? _listService : _gameServer;
    _request = std::make_shared<ShortRequest>(++_lastNumber, target.host, target.port, std::string(message),
                                              arguments, limit);
}

void GameShortSocket::giveUp() {
    if (_request) _request->giveUp();
}
