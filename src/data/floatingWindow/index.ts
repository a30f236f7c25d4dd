export { floatingWindowHost } from '@/platform/floatingWindow';
export { callWindow } from './callWindow';
export {
  handleWindowEvents,
  openMarketCard,
  restoreFloatingWindow,
  setWindowEnabled,
} from './floatingWindow';
export { PAGE_SIZES } from './windowConfig';
export * from './windowSettings';
export {
  addWindowSymbol,
  moveWindowSymbol,
  pinWindowSymbol,
  removeWindowSymbol,
  toWindowSymbol,
  useWindowSymbols,
  windowSymbolKey,
} from './windowSymbols';
