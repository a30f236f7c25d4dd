export {
  amountPerShare,
  type CreationProblem,
  deductedAmount,
  findCreationProblem,
  isLargePacket,
  MAX_SHARES,
  type PacketKind,
  type PacketSum,
} from './creation';
export { luckyShares } from './luckyShares';
export { type PacketState, packetState } from './packetState';
