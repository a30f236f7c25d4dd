export type { StreamFrame } from '../schema/StreamFrame';
export { LiveStore } from './LiveStore';
export type { FrameListener, StreamManager } from './StreamManager';
export { type HandshakeHeaders, provideSocketOpener, type SocketOpener } from './socketOpener';
export {
  futuresPrivateStream,
  futuresPublicStream,
  openPrivateStreams,
  spotPrivateStream,
  spotPublicStream,
} from './streams';
export { useLiveValue } from './useLiveValue';
export { usePricesStandStill } from './usePricesStandStill';
