import { type Contract, setOrderUnit } from '@/data/futures/account';
import type { AmountUnit } from '@/lib/futures';
import { l10nTranslate } from '@/texts';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { withoutQuantity } from '../form/FuturesOrderForm';
import { editForm } from '../form/formStore';
import { ExplainedOption } from './ExplainedOption';

const UNITS: readonly {
  readonly unit: AmountUnit;
  readonly text: string;
  readonly description?: string;
}[] = [
  { unit: 'coins', text: 'trade_unitSetAmountUnit' },
  { unit: 'cost', text: 'trade_unitSetCostValue', description: 'trade_unitSetCostValueDesc' },
  {
    unit: 'value',
    text: 'trade_unitSetNominalValue',
    description: 'trade_unitSetNominalValueDesc',
  },
];

/**
 * Lets the user choose the unit for quantities. Clears the quantity in the form, which would mean
 * another amount in the new unit.
 */
export async function chooseUnit({ base, quote }: Contract, currentUnit: AmountUnit) {
  const index = await chooseOption({
    title: l10nTranslate('trade_unitSetting'),
    options: UNITS.map(({ unit, text, description }) => {
      const title = `${unit === 'coins' ? base : quote} ${l10nTranslate(text)}`;
      return {
        label: title,
        content: (
          <ExplainedOption title={title} description={description && l10nTranslate(description)} />
        ),
      };
    }),
    selected: UNITS.findIndex(({ unit }) => unit === currentUnit),
  });
  const selected = index === undefined ? undefined : UNITS[index];
  if (!selected) return;
  editForm(withoutQuantity);
  setOrderUnit(selected.unit);
}
