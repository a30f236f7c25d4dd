import { depositShareText } from '@/data/deposits';
import { currentSession, isCurrent } from '@/session';
import { l10nTranslate } from '@/texts';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { AddressShare } from './AddressShare';
import type { SharedAddress } from './SharedAddress';

/** Offers the address as a picture, and as a text for other apps. */
export async function shareAddress(shared: SharedAddress) {
  const session = currentSession();
  const text = await whileLoading(depositShareText(shared.network, shared.address));
  if (!isCurrent(session)) return;
  await openSheet<void>({
    title: l10nTranslate('assets_shareTo'),
    padding: 'none',
    content: (close) => <AddressShare {...shared} text={text} onDone={() => close()} />,
  });
}
