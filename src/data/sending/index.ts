export type { FindRecord } from './searchRecords';
export { type Action, type Outcome, sendOnce } from './sendOnce';
export { sinceTap, TOO_LATE } from './sinceTap';
export { type SendingPhase, useIsSending, useSendingPhase } from './turns';
