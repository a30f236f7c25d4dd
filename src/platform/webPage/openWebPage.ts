import { isNativeShell } from '../shell';
import { openFrame } from './openFrame';
import { openNativeView } from './openNativeView';
import type { ThirdPartyVisit, WebPageEvents, WebPageView } from './WebPageView';

/**
 * With `isDark` the view has a dark background while the page is loading. Only in the native shell.
 */
export const openWebPage = (
  events: WebPageEvents,
  isDark: boolean,
  visit?: ThirdPartyVisit,
): WebPageView => (isNativeShell() ? openNativeView(events, isDark, visit) : openFrame(events));
