/*
 * Fetches the text for an address while the page is blocked, then opens the sheet with the poster
 * and that text.
 */
import { depositShareText } from '@/data/deposits';
import { currentSession, isCurrentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { AddressPosterSheet } from './AddressPosterSheet';
import type { SharedAddress } from './SharedAddress';

/** Opens a sheet to share the address as an image or as text. */
export async function shareAddress(shared: SharedAddress) {
  // Compared after the wait, so that an address isn't shown in a session other than the one that
  // requested it.
  const session = currentSession();
  const text = await blockPageWhile(depositShareText(shared.network, shared.address));
  if (!isCurrentSession(session)) return;
  await openSheet<void>({
    title: l10nTranslate('assets_shareTo'),
    padding: 'none',
    content: (close) => <AddressPosterSheet {...shared} text={text} onDone={() => close()} />,
  });
}
