export type { StreamFrame } from '../schema/StreamFrame';
export type { StreamManager } from './StreamManager';
export {
  futuresPrivateStream,
  futuresPublicStream,
  openPrivateStreams,
  spotPrivateStream,
  spotPublicStream,
} from './streams';
