import { useChoice } from '@/platform/storage';
import { lastingPage } from './pages';
import { changeConfig, type WindowConfig, windowConfig } from './windowConfig';
import { windowSymbols } from './windowSymbols';

export const useWindowConfig = (): WindowConfig => useChoice(windowConfig);

/** From 0 to 1. */
export const setOpacity = (opacity: number) => changeConfig({ opacity });

/** The page that was shown gives way when there are no longer as many. */
export function setItemsPerPage(itemsPerPage: number) {
  const view = { ...windowConfig.get(), itemsPerPage };
  changeConfig({ itemsPerPage, currentPage: lastingPage(view, windowSymbols().length) });
}
