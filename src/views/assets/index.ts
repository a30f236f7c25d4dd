export { type AccountButtonProps, AccountButtonRow } from './AccountButtonRow';
export { AccountHeader } from './AccountHeader';
export { ASSET_ACTION_ICONS } from './assetActionIcons';
export {
  type AssetsTabPages,
  assetsTabPages,
  BUILT_IN_ASSETS_TABS,
  provideAssetsTabPages,
} from './assetsTabPages';
export { GainCalendarDay } from './GainCalendarDay';
export {
  chartGainColour,
  gainColour,
  gainRateText,
  gainText,
  shortGainRateText,
  shortGainText,
} from './gainTexts';
export { HideAmountsButton } from './HideAmountsButton';
export { ensureCoinIsOpen, openDepositOrWithdrawal } from './openDepositOrWithdrawal';
export { SplitAmount } from './SplitAmount';
