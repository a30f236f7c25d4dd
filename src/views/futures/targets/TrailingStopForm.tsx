import { useState } from 'react';
import { positionKey, useMarkPrice } from '@/data/futures/account';
import { settingTrailingStop, type TrailingStop } from '@/data/futures/orders';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import { coinsIn } from '@/lib/futures';
import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { Chip } from '@/ui-kit/Chip/Chip';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { showToast } from '@/ui-kit/Toast/showToast';
import { contractFigures } from '../labels/contractFigures';
import { useChangePosition } from '../sending/useChangePosition';
import type { PositionSheetProps } from '../sheets/openPositionSheet';
import { ALL, contractsOfPart, type Part } from '../sheets/Part';
import { PartInput } from '../sheets/PartInput';
import { priceDecimals } from '../sheets/PriceEntry';
import { ChoiceTitle } from './ChoiceTitle';
import { NotLater } from './NotLater';
import { TargetDays } from './TargetDays';
import { TargetForm } from './TargetForm';

/** In percent. */
const USUAL = ['5', '15'];

/** A stop that follows the price and fires when it turns back by so much. */
export function TrailingStopForm({ position, contract, onDone }: PositionSheetProps) {
  const t = useText();
  const { send, isSending } = useChangePosition(positionKey(position.id, 'trailingStop'));
  const [type, setType] = useState<TrailingStop['type']>('distance');
  const [typed, setTyped] = useState('');
  const [part, setPart] = useState<Part>(ALL);
  const held = tryParseDecimal(position.positionVolume);
  const markPrice = useMarkPrice(position);
  const isRatio = type === 'ratio';

  async function confirm() {
    const value = tryParseDecimal(typed);
    if (!value?.gt(0)) {
      return showToast(
        t(isRatio ? 'trade_tpslEnterCallbackRatio' : 'trade_tpslEnterCallbackPrice'),
      );
    }
    // So far the price can't come back.
    const most = isRatio ? new Decimal(100) : markPrice;
    if (most && value.gte(most)) return showToast(t('trade_callbackTooFar'));
    const contracts = contractsOfPart(part, held, contract);
    if (!contracts?.gt(0)) return showToast(t('trade_enterCount'));
    const distance = (isRatio ? value.div(100) : value).toString();
    const stop = { type, distance, volume: contracts.toString() };
    if (await send(settingTrailingStop(position, stop))) onDone();
  }

  return (
    <TargetForm isSending={isSending} onConfirm={confirm}>
      <section className="space-y-3">
        <ChoiceTitle
          title={t('trade_tpSlCallbackMode')}
          options={[
            { value: 'distance', label: t('trade_trackingDistance') },
            { value: 'ratio', label: t('trade_trackingByRate') },
          ]}
          value={type}
          onChange={(next) => {
            setType(next);
            setTyped('');
          }}
        />
        <div className="flex gap-2">
          <AmountField
            className="min-w-0 flex-1"
            label={t(isRatio ? 'trade_callbackRange' : 'trade_callbackPrice')}
            labelInside
            value={typed}
            onChange={setTyped}
            decimals={priceDecimals(contract)}
            unit={isRatio ? '%' : contract.quote}
          />
          {isRatio &&
            USUAL.map((percent) => (
              <Chip
                key={percent}
                label={`${percent}%`}
                selected={percent === typed}
                onClick={() => setTyped(percent)}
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
        most={held}
      />
      <LabelFigure
        label={t('trade_historyPositionQuantity')}
        value={`${contractFigures(contract).coins(coinsIn(held, new Decimal(contract.multiplier)))} ${contract.base}`}
      />
      <div className="space-y-1 text-12 text-tertiary">
        <NotLater part={part} held={held} contract={contract} />
        <TargetDays contract={contract} />
      </div>
    </TargetForm>
  );
}
