import { useState } from 'react';
import { coinLabel } from '@/data/assets/display';
import type { EarnProduct, EarnProductType } from '@/data/earn';
import { l10nTranslate, useText } from '@/texts';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import { Chip } from '@/ui-kit/Chip/Chip';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { chooseFromSearch } from '@/ui-kit/SearchSheet/chooseFromSearch';
import { SelectField } from '@/ui-kit/SelectField/SelectField';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { TitledSection } from '@/ui-kit/TitledSection/TitledSection';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';
import { type EarnProductFilter, NO_PRODUCT_FILTER } from './groupProducts';

interface FilterRequest {
  readonly current: EarnProductFilter;
  readonly products: readonly EarnProduct[];
}

/** Resolves to undefined if the user closes the sheet without confirming. */
export const chooseProductFilter = (request: FilterRequest) =>
  openSheet<EarnProductFilter>({
    title: l10nTranslate('assets_select'),
    content: (close) => <FilterForm {...request} onDone={close} />,
  });

const TYPES: readonly (readonly [EarnProductType | 'all', string])[] = [
  ['all', 'assets_all'],
  ['FLEXIBLE', 'assets_flexibleEarn'],
  ['FIXED', 'assets_fixedEarn'],
];

interface FilterFormProps extends FilterRequest {
  readonly onDone: (filter: EarnProductFilter) => void;
}

function FilterForm({ current, products, onDone }: FilterFormProps) {
  const t = useText();
  const [filter, setFilter] = useState(current);
  const change = (part: Partial<EarnProductFilter>) => setFilter({ ...filter, ...part });
  const iconOf = (coin: string) => products.find((product) => product.coin === coin)?.icon;

  const chooseCoin = async () => {
    const coins = [...new Set(products.map(({ coin }) => coin))].sort();
    const selected = await chooseFromSearch({
      title: t('assets_coinSelectorTitle'),
      selected: filter.coin,
      items: [
        { code: '', label: t('assets_all') },
        ...coins.map((coin) => ({
          code: coin,
          label: coinLabel(coin),
          leading: <CoinIcon coin={coin} source={iconOf(coin)} />,
        })),
      ],
    });
    if (selected) change({ coin: selected.code });
  };
  return (
    <div className="space-y-4">
      <CheckRow
        checked={filter.showsOnlyHeld}
        onChange={(showsOnlyHeld) => change({ showsOnlyHeld })}
      >
        {t('assets_matchMyAssets')}
      </CheckRow>
      <SelectField
        label={t('assets_coin')}
        value={coinLabel(filter.coin) || t('assets_all')}
        onOpen={chooseCoin}
      />
      <TitledSection title={t('assets_productTypeLabel')}>
        <div className="grid grid-cols-3 gap-2">
          {TYPES.map(([type, label]) => (
            <Chip
              key={type}
              label={t(label)}
              selected={type === filter.type}
              onClick={() => change({ type })}
            />
          ))}
        </div>
      </TitledSection>
      <TwoButtonBar
        secondary={{ label: t('assets_reset'), onClick: () => setFilter(NO_PRODUCT_FILTER) }}
        primary={{ label: t('assets_confirm'), onClick: () => onDone(filter) }}
      />
    </div>
  );
}
