export { CopyTradingSection, provideCopyTrading } from './CopyTradingSection';
