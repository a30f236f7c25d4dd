import { l10nTranslate } from '@/texts';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { MarketRowContent } from './MarketRowContent';
import { rowLook } from './rowLook';

const SAMPLE = { market: 'future', symbol: 'BTCUSDT' } as const;

const options = () =>
  ['trade_logoSettingHide', 'trade_logoSettingShow'].map((key, look) => ({
    label: l10nTranslate(key),
    content: (
      <span className="min-w-0 flex-1">
        <span className="mb-2 block font-medium text-12 text-secondary">{l10nTranslate(key)}</span>
        {/* The mark of the choice stands beside it: a row of full size would be cut short. */}
        <span className="flex items-center gap-3 [zoom:0.85]">
          <MarketRowContent {...SAMPLE} hasSign={look === 1} />
        </span>
      </span>
    ),
  }));

/** Lets the user say whether market rows begin with the sign of their coin. */
export async function chooseLook() {
  const look = await chooseOption({
    title: l10nTranslate('market_logoSetting'),
    options: options(),
    selected: rowLook.get(),
  });
  if (look !== undefined) rowLook.set(look);
}
