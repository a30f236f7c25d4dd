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
export { type DrawBelow, luckyShares, splitAfter } from './luckyShares';
export { type PacketFacts, type PacketState, packetState } from './packetState';
