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
export { type DrawBelow, luckyShares } from './luckyShares';
export { type PacketFacts, type PacketState, packetState } from './packetState';
