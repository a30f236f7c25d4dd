export { AccountHeader } from './AccountHeader';
export { type AccountAction, ActionRow } from './ActionRow';
export { AmountsEye } from './AmountsEye';
export {
  type AssetsTabPages,
  assetsTabPages,
  OWN_TABS,
  provideAssetsTabPages,
} from './assetsTabPages';
export { GainDay } from './GainDay';
export {
  dayColour,
  gainColour,
  gainText,
  rateText,
  shortGainText,
  shortRateText,
} from './gainTexts';
export { MONEY_ICONS } from './moneyIcons';
export { canMove, moveCoin } from './moveCoin';
export { SplitAmount } from './SplitAmount';
