export type { StreamFrame } from '../schema/StreamFrame';
export type { FrameListener, StreamManager } from './StreamManager';
export {
  futuresPrivateStream,
  futuresPublicStream,
  openPrivateStreams,
  spotPrivateStream,
  spotPublicStream,
} from './streams';
export { usePricesStandStill } from './usePricesStandStill';
