import { isNativeShell } from '../shell';
import { openFrame } from './openFrame';
import { openNativeView } from './openNativeView';
import type { WebPageEvents, WebPageView } from './WebPageView';

/** A dark one stays dark while its page is on the way. */
export const openWebPage = (events: WebPageEvents, isDark: boolean): WebPageView =>
  isNativeShell() ? openNativeView(events, isDark) : openFrame(events);
