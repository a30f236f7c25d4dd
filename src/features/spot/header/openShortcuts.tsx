import { Settings2 } from 'lucide-react';
import { quoteCoinOf } from '@/data/markets';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { IconCaptionButton } from '@/ui-kit/IconCaptionButton/IconCaptionButton';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { ASSET_ACTION_ICONS } from '@/views/assets';
import { openSpotTransferPage } from '../form/openSpotTransferPage';

/** Opens a sheet with shortcuts to the layout settings, a transfer and a deposit. */
export async function openShortcuts(symbol: string): Promise<void> {
  const coin = quoteCoinOf('spot', symbol);
  const shortcuts = [
    {
      icon: Settings2,
      caption: l10nTranslate('trade_preferenceSettings'),
      open: () => push('/spotPreferenceSettings'),
    },
    {
      icon: ASSET_ACTION_ICONS.transfer,
      caption: l10nTranslate('trade_transfer'),
      open: () => openSpotTransferPage(coin),
    },
    {
      icon: ASSET_ACTION_ICONS.deposit,
      caption: l10nTranslate('assets_homeRecharge'),
      open: () => push('/depositHome', { coin }),
    },
  ];
  const openChosenPage = await openSheet<() => unknown>({
    title: l10nTranslate('trade_featuredFunctions'),
    content: (close) => (
      <div className="grid grid-cols-3 py-3">
        {shortcuts.map((shortcut) => (
          <IconCaptionButton
            key={shortcut.caption}
            {...shortcut}
            onClick={() => close(shortcut.open)}
          />
        ))}
      </div>
    ),
  });
  openChosenPage?.();
}
