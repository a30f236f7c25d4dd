export { type AccountButtonProps, AccountButtonRow } from './AccountButtonRow';
export { AccountHeader } from './AccountHeader';
export {
  type AssetsTabPages,
  assetsTabPages,
  OWN_TABS,
  provideAssetsTabPages,
} from './assetsTabPages';
export { GainDay } from './GainDay';
export {
  chartGainColour,
  gainColour,
  gainRateText,
  gainText,
  shortGainRateText,
  shortGainText,
} from './gainTexts';
export { HideAmountsButton } from './HideAmountsButton';
export { MONEY_ICONS } from './moneyIcons';
export { ensureCoinIsOpen, openDepositOrWithdrawal } from './openDepositOrWithdrawal';
export { SplitAmount } from './SplitAmount';
