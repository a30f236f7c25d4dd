import { useFuturesConfig } from '@/data/futures/account';
import { useHasFuturesAccount } from '@/session';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { usePlaceFuturesOrder } from '../placing/usePlaceFuturesOrder';
import { createOrderFormatters } from './createOrderFormatters';
import type { FuturesFormProps } from './FuturesFormProps';

interface PlaceOrderButtonProps extends FuturesFormProps {
  readonly buys: boolean;
}

const BUTTON_LABELS = {
  open: { buy: 'trade_buyOpenLong', sell: 'trade_sellOpenShort' },
  close: { buy: 'trade_buyCloseShort', sell: 'trade_sellCloseLong' },
} as const;

/** Button to buy or to sell, with the maximum quantity, margin and estimated liquidation price. */
export function PlaceOrderButton({ view, buys }: PlaceOrderButtonProps) {
  const t = useText();
  const { form, contract, conditions, plans, unit } = view;
  const { place, isPlacing, ignoresTaps } = usePlaceFuturesOrder(view, buys);
  // Users without a futures account may have no settings. For them, a tap on the button offers to
  // open one.
  const hasAccount = useHasFuturesAccount();
  // Whether the settings couldn't be loaded. They are retried automatically.
  const hasNoSettings = useFuturesConfig(contract).isLoadingError && hasAccount;
  const side = buys ? 'buy' : 'sell';
  const plan = plans?.[side];
  const format = createOrderFormatters(contract, t);
  // Positions paid by a trading bonus can only lose the bonus, whatever the price, so no
  // liquidation price is displayed.
  const liquidation = conditions?.funds?.isTrading ? null : (plan?.liquidation ?? null);
  const isOpening = form.action === 'open';
  const hasQuantity = plan?.quantity?.gt(0) ?? false;
  const estimate =
    plan && (unit === 'coins' ? format.money(plan.value) : format.coins(plan.quantity));
  return (
    <div className="space-y-1">
      <div>
        <LabelledValue
          size="small"
          label={t(isOpening ? 'trade_canOpen' : 'trade_canClose')}
          value={format.inUnit(plan?.maxInUnit ?? null, unit, isOpening)}
        />
        {isOpening && (
          <LabelledValue
            size="small"
            label={t('trade_margin')}
            value={format.margin(plan?.margin ?? null)}
          />
        )}
        {isOpening && hasQuantity && (
          <LabelledValue
            size="small"
            label={t('trade_forecastLiqPrice')}
            value={format.liquidation(liquidation)}
          />
        )}
      </div>
      {plan?.lacksMoney && <p className="text-11 text-fall">{t('trade_insufficientBalance1')}</p>}
      <Button
        size="medium"
        kind={buys ? 'rise' : 'fall'}
        label={t(BUTTON_LABELS[form.action][side])}
        note={hasQuantity ? `≈ ${estimate}` : null}
        disabled={hasNoSettings}
        loading={isPlacing || ignoresTaps || (hasAccount && !plans && !hasNoSettings)}
        loadingButTappable={ignoresTaps}
        onClick={place}
        className={plan?.lacksMoney ? 'opacity-45' : ''}
      />
    </div>
  );
}
