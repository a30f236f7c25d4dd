/*
 * Lets the user state the size of the order in one of two ways, by typing an amount or by moving a
 * slider. Both write to the form store, and each clears what the other has set, so the two can't
 * contradict each other.
 */
import type { AmountUnit } from '@/lib/futures';
import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { PercentStepSlider } from '@/ui-kit/PercentStepSlider/PercentStepSlider';
import { chooseUnit } from '../settings/chooseUnit';
import type { FuturesFormProps } from './FuturesFormProps';
import { editForm } from './formStore';

/**
 * For amounts in the quote currency if the contract has no price precision.
 */
const DEFAULT_DECIMALS = 2;

/**
 * The Record type demands a text for each unit, so a new unit without one fails the type check.
 */
const UNIT_WORDS: Readonly<Record<AmountUnit, string>> = {
  coins: 'trade_quantity',
  cost: 'trade_unitCostValue',
  value: 'trade_nominalValue',
};

/** Quantity of the order: typed in the user's unit, or as a percentage of the maximum. */
export function QuantityInput({ view: { form, contract, unit } }: FuturesFormProps) {
  const t = useText();
  const { base, quote, quantityPrecision, pricePrecision } = contract;
  // Coins are counted in the base currency with the quantity's precision; cost and value are in
  // the quote currency with the price's.
  const isCoins = unit === 'coins';
  // If 5 is typed and the slider then moved to 25, quantity becomes empty, ratio 25 and the
  // visible label "25%". Typing again sets ratio to 0 and brings back the unit's name, which the
  // aria-label keeps throughout.
  const { quantity, ratio } = form;
  return (
    <>
      <AmountField
        label={ratio > 0 ? `${ratio}%` : t(UNIT_WORDS[unit])}
        aria-label={t(UNIT_WORDS[unit])}
        labelInside
        value={quantity}
        onChange={(text) => editForm((current) => ({ ...current, quantity: text, ratio: 0 }))}
        decimals={isCoins ? quantityPrecision : (pricePrecision ?? DEFAULT_DECIMALS)}
        unit={isCoins ? base : quote}
        onUnitClick={() => chooseUnit(contract, unit)}
      />
      <PercentStepSlider
        label={t('trade_trackingRatio')}
        value={ratio}
        onChange={(next) => editForm((current) => ({ ...current, quantity: '', ratio: next }))}
      />
    </>
  );
}
