/*
 * Renders one side of the order form, either buying or selling: the maximum quantity, the margin,
 * the estimated liquidation price and the button that places the order. The figures come from the
 * plan for this side in the view, and figureTexts formats them. A tap goes to
 * usePlaceFuturesOrder, which also reports when the button has to look busy.
 */
import { useFuturesConfig } from '@/data/futures/account';
import { useHasFuturesAccount } from '@/session';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { usePlaceFuturesOrder } from '../placing/usePlaceFuturesOrder';
import { figureTexts } from './figureTexts';
import type { FormProps } from './formProps';

interface SideOrderProps extends FormProps {
  readonly buys: boolean;
}

/**
 * Buying closes a short position and selling closes a long one, hence the crossed words under
 * close.
 */
const BUTTONS = {
  open: { buy: 'trade_buyOpenLong', sell: 'trade_sellOpenShort' },
  close: { buy: 'trade_buyCloseShort', sell: 'trade_sellCloseLong' },
} as const;

/** What can be ordered on one side, what it takes, and the button that orders it. */
export function SideOrder({ form: view, buys }: SideOrderProps) {
  const t = useText();
  const { form, contract, setting, plans, unit } = view;
  const { place, isPlacing, isInBurst } = usePlaceFuturesOrder(view, buys);
  // Who has none may have no settings either: the tap offers to open one.
  const hasAccount = useHasFuturesAccount();
  // They are asked for again by themselves.
  const hasNoSettings = useFuturesConfig(contract).isLoadingError && hasAccount;
  const side = buys ? 'buy' : 'sell';
  // Undefined while there are no plans. The figures below are then formatted from null.
  const plan = plans?.[side];
  const texts = figureTexts(contract, t);
  // A trading bonus can lose no more than itself, whatever the price.
  const liquidation = setting?.funds?.isTrading ? null : (plan?.liquidation ?? null);
  const isOpening = form.action === 'open';
  // False for a missing quantity as well as for zero. It hides both the liquidation price and the
  // note on the button.
  const hasQuantity = plan?.quantity?.gt(0) ?? false;
  // Gives the size in the measure that the user hasn't typed: money if the unit is coins, coins if
  // it is cost or value.
  const estimate =
    plan && (unit === 'coins' ? texts.money(plan.value) : texts.coins(plan.quantity));
  // Missing plans make the button load only for users with an account whose settings haven't
  // failed. After a failure it is disabled instead, and without an account it stays tappable.
  // Lacking money only fades the button, so a tap still reaches place.
  return (
    <div className="space-y-1">
      <div>
        <LabelFigure
          size="small"
          label={t(isOpening ? 'trade_canOpen' : 'trade_canClose')}
          value={texts.inUnit(plan?.mostInUnit ?? null, unit, isOpening)}
        />
        {isOpening && (
          <LabelFigure
            size="small"
            label={t('trade_margin')}
            value={texts.margin(plan?.margin ?? null)}
          />
        )}
        {isOpening && hasQuantity && (
          <LabelFigure
            size="small"
            label={t('trade_forecastLiqPrice')}
            value={texts.liquidation(liquidation)}
          />
        )}
      </div>
      {plan?.lacksMoney && <p className="text-11 text-fall">{t('trade_insufficientBalance1')}</p>}
      <Button
        size="medium"
        kind={buys ? 'rise' : 'fall'}
        label={t(BUTTONS[form.action][side])}
        note={hasQuantity ? `≈ ${estimate}` : null}
        disabled={hasNoSettings}
        loading={isPlacing || isInBurst || (hasAccount && !plans && !hasNoSettings)}
        hearsTaps={isInBurst}
        onClick={place}
        className={plan?.lacksMoney ? 'opacity-45' : ''}
      />
    </div>
  );
}
