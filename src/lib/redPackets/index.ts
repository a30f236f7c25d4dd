export {
  type CreationProblem,
  findCreationProblem,
  isLargePacket,
  MOST_SHARES,
  type PacketKind,
  type PacketSum,
  shareOfEach,
  takenAmount,
} from './creation';
export { luckyShares } from './luckyShares';
export { type PacketState, packetState } from './packetState';
