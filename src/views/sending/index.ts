export { queueOutcomeDialog } from './queueOutcomeDialog';
export { sendAndShowOutcome } from './sendAndShowOutcome';
export { showActionNotSent } from './sendNow';
export { type OutcomeReporter, type PlacedOutcome, showRefusalDialog } from './showActionOutcome';
export type {
  SendVerified,
  Verification,
  VerificationBody,
  VerificationResult,
} from './Verification';
