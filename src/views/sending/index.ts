export type { Proof, ProofFields, SendProven, Verdict } from './Proof';
export { type Named, sendAndTell, tellGravely } from './sendAndTell';
