import { l10nTranslate } from '@/texts';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { MarketRowContent } from './MarketRowContent';
import { rowIconSetting } from './rowIconSetting';

const SAMPLE = { market: 'future', symbol: 'BTCUSDT' } as const;

const options = () =>
  ['trade_logoSettingHide', 'trade_logoSettingShow'].map((key, value) => ({
    label: l10nTranslate(key),
    content: (
      <span className="min-w-0 flex-1">
        <span className="mb-2 block font-medium text-12 text-secondary">{l10nTranslate(key)}</span>
        {/* Scaled down, because the check mark next to it takes up some of the width. */}
        <span className="flex items-center gap-3 [zoom:0.85]">
          <MarketRowContent {...SAMPLE} showsIcon={value === 1} />
        </span>
      </span>
    ),
  }));

/** Lets the user choose whether market rows show the icon of the coin. */
export async function chooseRowIcons() {
  const value = await chooseOption({
    title: l10nTranslate('market_logoSetting'),
    options: options(),
    selected: rowIconSetting.get(),
  });
  if (value !== undefined) rowIconSetting.set(value);
}
