/*
 * Collects a distance, its type and a part of the position, and sends them as one trailing stop
 * request. The distance is either an amount in the quote currency or a percentage, and `type`
 * decides how the typed text is labelled, checked and converted. The input is only checked on
 * confirmation: `confirm` stops at the first problem with a toast, and calls `onDone` only after
 * the request has succeeded.
 */
import { useState } from 'react';
import { positionActionKey, useMarkPrice } from '@/data/futures/account';
import { setTrailingStopAction, type TrailingStop } from '@/data/futures/orders';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import { contractsToCoins } from '@/lib/futures';
import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { Chip } from '@/ui-kit/Chip/Chip';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { showToast } from '@/ui-kit/Toast/showToast';
import { contractFormatters } from '../labels/contractFormatters';
import { useChangePosition } from '../sending/useChangePosition';
import { priceDecimals } from '../sheets/LimitPriceField';
import type { PositionSheetProps } from '../sheets/openPositionSheet';
import { PartInput } from '../sheets/PartInput';
import { contractsOfPart, type PositionPart, WHOLE_POSITION } from '../sheets/PositionPart';
import { LaterAdditionsNote } from './LaterAdditionsNote';
import { TargetExpiryNote } from './TargetExpiryNote';
import { TargetForm } from './TargetForm';
import { TitleWithSwitch } from './TitleWithSwitch';

/**
 * Strings, because a chip writes its value into the field as if it were typed, and is displayed as
 * selected when the field contains exactly that text.
 */
const SUGGESTED_PERCENTAGES = ['5', '15'];

/**
 * Sets a stop that follows the price, and is triggered when the price turns back by the typed
 * distance.
 */
export function TrailingStopForm({ position, contract, onDone }: PositionSheetProps) {
  const t = useText();
  const { send, isSending } = useChangePosition(positionActionKey(position.id, 'trailingStop'));
  const [type, setType] = useState<TrailingStop['type']>('distance');
  const [typedDistance, setTypedDistance] = useState('');
  const [part, setPart] = useState<PositionPart>(WHOLE_POSITION);
  // Used three times: to turn the selected part into contracts, as the maximum of the quantity
  // field, and for the displayed size of the position.
  const positionContracts = tryParseDecimal(position.positionVolume);
  const markPrice = useMarkPrice(position);
  const isRatio = type === 'ratio';

  async function confirm() {
    const value = tryParseDecimal(typedDistance);
    // Refuses an empty or unreadable text as well as zero, since the optional call then yields
    // undefined or false.
    if (!value?.gt(0)) {
      return showToast(
        t(isRatio ? 'trade_tpslEnterCallbackRatio' : 'trade_tpslEnterCallbackPrice'),
      );
    }
    // The price can't fall below zero, so a larger distance would never be reached.
    const maxDistance = isRatio ? new Decimal(100) : markPrice;
    // The limit itself is refused too: at a mark price of 60,000, a distance of 60,000 is too far,
    // but 59,999 is accepted. A ratio must be below 100. Without a mark price, an absolute
    // distance isn't compared with anything.
    if (maxDistance && value.gte(maxDistance)) return showToast(t('trade_callbackTooFar'));
    // `part` is what the user selected, and is converted only now, so the request contains a
    // number of contracts based on the position's current size.
    const contracts = contractsOfPart(part, positionContracts, contract);
    if (!contracts?.gt(0)) return showToast(t('trade_enterCount'));
    // The field holds a percentage, but the request needs a fraction: a typed 5 is sent as 0.05.
    // An absolute distance is sent as typed.
    const distance = (isRatio ? value.div(100) : value).toString();
    const stop = { type, distance, volume: contracts.toString() };
    // If sending fails, `onDone` isn't called and the typed values are kept, so the user can try
    // again.
    if (await send(setTrailingStopAction(position, stop))) onDone();
  }

  return (
    <TargetForm isSending={isSending} onConfirm={confirm}>
      <section className="space-y-3">
        <TitleWithSwitch
          title={t('trade_tpSlCallbackMode')}
          options={[
            { value: 'distance', label: t('trade_trackingDistance') },
            { value: 'ratio', label: t('trade_trackingByRate') },
          ]}
          value={type}
          onChange={(next) => {
            setType(next);
            // The same text would mean something else after the switch: 5 as a price distance
            // would turn into 5%.
            setTypedDistance('');
          }}
        />
        <div className="flex gap-2">
          <AmountField
            className="min-w-0 flex-1"
            label={t(isRatio ? 'trade_callbackRange' : 'trade_callbackPrice')}
            labelInside
            value={typedDistance}
            onChange={setTypedDistance}
            decimals={priceDecimals(contract)}
            unit={isRatio ? '%' : contract.quote}
          />
          {isRatio &&
            SUGGESTED_PERCENTAGES.map((percent) => (
              <Chip
                key={percent}
                label={`${percent}%`}
                selected={percent === typedDistance}
                onClick={() => setTypedDistance(percent)}
                className="h-11"
              />
            ))}
        </div>
      </section>
      <PartInput
        label={t('trade_orderQuantity')}
        contract={contract}
        part={part}
        onChange={setPart}
        maxContracts={positionContracts}
      />
      <LabelledValue
        label={t('trade_historyPositionQuantity')}
        value={`${contractFormatters(contract).coins(contractsToCoins(positionContracts, new Decimal(contract.multiplier)))} ${contract.base}`}
      />
      <div className="space-y-1 text-12 text-tertiary">
        <LaterAdditionsNote part={part} positionContracts={positionContracts} contract={contract} />
        <TargetExpiryNote contract={contract} />
      </div>
    </TargetForm>
  );
}
