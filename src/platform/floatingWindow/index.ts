import { shellPlatform } from '../shell';
import { browserWindowHost, canFloatInBrowser } from './browserWindowHost';
import type { FloatingWindowHost } from './FloatingWindowHost';
import { shellWindowHost } from './shellWindowHost';

/** Returns null on iPhones, and in browsers that don't support floating windows. */
export function floatingWindowHost(): FloatingWindowHost | null {
  const shell = shellPlatform();
  if (shell) return shell === 'android' ? shellWindowHost : null;
  return canFloatInBrowser() ? browserWindowHost : null;
}
