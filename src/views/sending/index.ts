export type { Proof, ProofFields, Verdict } from './Proof';
export { type Named, sendAndTell } from './sendAndTell';
