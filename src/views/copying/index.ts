export { CopyTradingSection, provideCopyTrading } from './CopyTradingSection';
export { followerCount } from './followerCount';
export { LeaderProfileCard } from './LeaderProfileCard';
export { RankedAvatar } from './RankedAvatar';
export { SymbolChoice } from './SymbolChoice';
