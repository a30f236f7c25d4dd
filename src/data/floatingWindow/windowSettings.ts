import { useStoredSetting } from '@/platform/storage';
import { clampPage } from './pages';
import { changeConfig, type WindowConfig, windowConfig } from './windowConfig';
import { windowSymbols } from './windowSymbols';

export const useWindowConfig = (): WindowConfig => useStoredSetting(windowConfig);

/** `opacity` is between 0 and 1. */
export const setOpacity = (opacity: number) => changeConfig({ opacity });

/** Also goes to the last page if the current one no longer exists. */
export function setItemsPerPage(itemsPerPage: number) {
  const view = { ...windowConfig.get(), itemsPerPage };
  changeConfig({ itemsPerPage, currentPage: clampPage(view, windowSymbols().length) });
}
