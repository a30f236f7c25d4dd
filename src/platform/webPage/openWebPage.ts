import { isNativeShell } from '../shell';
import { openFrame } from './openFrame';
import { openNativeView } from './openNativeView';
import type { WebPageEvents, WebPageView } from './WebPageView';

export const openWebPage = (events: WebPageEvents): WebPageView =>
  isNativeShell() ? openNativeView(events) : openFrame(events);
