export type { Proof, ProofFields, SendProven, Verdict } from './Proof';
export { sendAndTell } from './sendAndTell';
export { tellDropped } from './sendNow';
export { tellInTurn } from './tellInTurn';
export { type Named, tellGravely } from './tellOutcome';
