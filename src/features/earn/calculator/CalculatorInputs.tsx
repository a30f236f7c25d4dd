/*
 * Renders the entry fields of the calculator: an amount with a coin menu, and a sentence with the
 * product type tabs in its middle. It holds no state of its own; values come from `calculator`,
 * and each input goes back through one of its functions. The coin menu works with positions in a
 * list, which are translated to and from coin names here.
 */
import { coinLabel } from '@/data/assets/display';
import type { EarnProductType } from '@/data/earn';
import { EARN_DECIMALS } from '@/lib/earn';
import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { UnitMenu } from '@/ui-kit/AmountField/UnitMenu';
import { TabRow } from '@/ui-kit/Tabs/TabRow';
import { TitledSection } from '@/ui-kit/TitledSection/TitledSection';
import { PRODUCT_TYPE_LABELS } from '@/views/earn';
import type { Calculator } from './useCalculator';

/**
 * Sets the order of the tabs.
 */
const TYPES: readonly EarnProductType[] = ['FLEXIBLE', 'FIXED'];

/**
 * Marks where the tabs for the product type go in the translated sentence. A private-use character,
 * so no translation contains it.
 */
const TYPE_PLACEHOLDER = '\u{E000}';

/** Inputs of the earnings calculator: amount, coin and product type. */
export function CalculatorInputs({ calculator }: { readonly calculator: Calculator }) {
  const t = useText();
  const { amount, setAmount, coins, chooseCoin, product, type, chooseType } = calculator;
  const [before = '', after = ''] = t('assets_calcInvestType', { type: TYPE_PLACEHOLDER }).split(
    TYPE_PLACEHOLDER,
  );
  // Without coins, the menu shows a single "--" entry. `indexOf` returns -1 if no product is
  // selected, and `Math.max` turns that into 0, so the menu still has a valid selection.
  return (
    <>
      <AmountField
        label={t('assets_calcIHave')}
        value={amount}
        onChange={setAmount}
        decimals={EARN_DECIMALS}
        trailing={
          <UnitMenu
            units={
              coins.length > 0
                ? coins.map((coin) => ({ label: coinLabel(coin) }))
                : [{ label: '--' }]
            }
            selected={Math.max(coins.indexOf(product?.coin ?? ''), 0)}
            onSelect={(index) => chooseCoin(coins[index] ?? '')}
          />
        }
      />
      <TitledSection title={before.trim()}>
        <div className="flex items-center gap-3">
          <div className="min-w-0 flex-1">
            <TabRow
              kind="segmented"
              className=""
              tabs={TYPES.map((value) => ({ value, label: t(PRODUCT_TYPE_LABELS[value]) }))}
              value={type}
              onChange={chooseType}
            />
          </div>
          {after && <span className="shrink-0 font-medium text-14">{after.trim()}</span>}
        </div>
      </TitledSection>
    </>
  );
}
