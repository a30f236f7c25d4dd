export { windowHolder } from '@/platform/floatingWindow';
export { callWindow } from './callWindow';
export {
  openMarketCard,
  restoreFloatingWindow,
  startFloatingWindow,
  switchWindow,
} from './floatingWindow';
export { PAGE_SIZES } from './windowConfig';
export * from './windowSettings';
export {
  addWindowSymbol,
  itemOf,
  keyOf,
  moveWindowSymbol,
  pinWindowSymbol,
  removeWindowSymbol,
  useWindowSymbols,
} from './windowSymbols';
