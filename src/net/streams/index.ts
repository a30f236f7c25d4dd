export type { StreamFrame } from '../schema/StreamFrame';
export { LiveStore } from './LiveStore';
export type { FrameListener, StreamManager } from './StreamManager';
export {
  futuresPrivateStream,
  futuresPublicStream,
  openPrivateStreams,
  spotPrivateStream,
  spotPublicStream,
} from './streams';
export { useLiveValue } from './useLiveValue';
export { usePricesStandStill } from './usePricesStandStill';
