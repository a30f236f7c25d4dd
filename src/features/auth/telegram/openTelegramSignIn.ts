import { mainSiteBase, push } from '@/navigation';
import { currentConfig } from '@/platform/config';
import { returnAddressInBrowser } from '@/platform/outsideSignIn';
import { isNativeShell } from '@/platform/shell';
import { l10nTranslate } from '@/texts';
import type { TelegramUser } from './readTelegramUser';

/** Where Telegram leads back to, and the site that it names to the user. */
function addresses() {
  if (!isNativeShell()) return { redirectUrl: returnAddressInBrowser(), origin: location.origin };
  const origin = mainSiteBase(currentConfig().environment);
  // The exchange has registered its address with both slashes.
  return { redirectUrl: `${origin}/telegram/callback`, origin };
}

/** Lets the user sign in to Telegram; null when they leave without. */
export async function openTelegramSignIn(botId: string): Promise<TelegramUser | null> {
  const title = l10nTranslate('authentication_telegramTitle2');
  const user = await push('/authTelegramLoginHtmlScreen', { title, botId, ...addresses() });
  return (user as TelegramUser | undefined) ?? null;
}
