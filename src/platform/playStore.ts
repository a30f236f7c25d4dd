import { describeError, log } from './log';
import { shellPlatform } from './shell';

const PACKAGE = 'com.android.vending';

export async function hasPlayStore(): Promise<boolean> {
  if (shellPlatform() !== 'android') return false;
  try {
    const { AppLauncher } = await import('@capacitor/app-launcher');
    return (await AppLauncher.canOpenUrl({ url: PACKAGE })).value;
  } catch (error) {
    log.error(`检测失败: ${describeError(error)}`);
    return false;
  }
}
