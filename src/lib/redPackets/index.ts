export { luckyShares } from './luckyShares';
export {
  amountPerShare,
  type CreationProblem,
  deductedAmount,
  findCreationProblem,
  isLargePacket,
  MAX_SHARES,
  type PacketDraft,
  type PacketKind,
} from './packetDraft';
export { type PacketState, packetState } from './packetState';
