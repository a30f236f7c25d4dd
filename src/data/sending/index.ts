export type { FindRecord } from './searchRecords';
export { type Action, type Outcome, sendOnce } from './sendOnce';
export { type SendingPhase, useIsSending, useSendingPhase } from './turns';
