export type { Proof, ProofFields, SendProven, Verdict } from './Proof';
export { sendAndTell } from './sendAndTell';
export { tellDropped } from './sendNow';
export { tellInTurn } from './tellInTurn';
export { type Placed, type Telling, tellGravely } from './tellOutcome';
