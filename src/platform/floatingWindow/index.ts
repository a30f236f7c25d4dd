import { shellPlatform } from '../shell';
import { browserWindow, hasBrowserWindow } from './browserWindow';
import { shellWindow } from './shellWindow';
import type { WindowHolder } from './WindowHolder';

/** What can hold a floating window here; null on iPhones and in browsers that have none. */
export function windowHolder(): WindowHolder | null {
  const shell = shellPlatform();
  if (shell) return shell === 'android' ? shellWindow : null;
  return hasBrowserWindow() ? browserWindow : null;
}
