export type { Proof, ProofFields, Verdict } from './Proof';
export { sendAndTell } from './sendAndTell';
