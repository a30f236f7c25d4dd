export interface HandshakeHeaders {
  /** Empty for a guest. */
  readonly raduvazaToken: string;
}

export type SocketOpener = (address: string, headers: HandshakeHeaders) => WebSocket;

/**
 * A browser sends no headers of ours with a handshake, so the token goes as a sub-protocol beside the
 * one that the exchange answers with. A guest offers none.
 */
const browserSocket: SocketOpener = (address, { raduvazaToken }) =>
  raduvazaToken
    ? new WebSocket(address, ['tembix', `raduvazaToken.${raduvazaToken}`])
    : new WebSocket(address);

let opener = browserSocket;

export const openSocket: SocketOpener = (address, headers) => opener(address, headers);

/** For surroundings whose sockets can send headers. */
export const provideSocketOpener = (socketOpener: SocketOpener) => {
  opener = socketOpener;
};
