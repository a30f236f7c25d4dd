export type { StreamFrame } from '../schema/StreamFrame';
export type { FrameListener, StreamManager } from './StreamManager';
export {
  futuresPrivateStream,
  futuresPublicStream,
  openPrivateStreams,
  spotPrivateStream,
  spotPublicStream,
  usePricesStandStill,
} from './streams';
