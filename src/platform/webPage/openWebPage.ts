import { isNativeShell } from '../shell';
import { openFrame } from './openFrame';
import { openNativeView } from './openNativeView';
import type { Visit, WebPageEvents, WebPageView } from './WebPageView';

/** A dark one stays dark while its page is on the way. */
export const openWebPage = (events: WebPageEvents, isDark: boolean, visit?: Visit): WebPageView =>
  isNativeShell() ? openNativeView(events, isDark, visit) : openFrame(events);
