import { useState } from 'react';
import { orderConfirmations, useFuturesConfig } from '@/data/futures/account';
import { type MarginSource, marginSourceOf, usesBonus } from '@/data/futures/orders';
import { tryParseDecimal } from '@/lib/decimal';
import type { Side } from '@/lib/futures';
import { useChoice } from '@/platform/storage';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { showToast } from '@/ui-kit/Toast/showToast';
import { PositionTitleRow } from '@/views/futures';
import { isAtMarket, type TargetForm, takesTargets } from '../form/FuturesOrderForm';
import { figureTexts } from '../form/figureTexts';
import type { FuturesOrderFormView } from '../form/useFuturesOrderForm';
import { useOrderFunds } from '../form/useOrderFunds';
import { BonusPanel } from './BonusPanel';
import { FeeRow } from './FeeRow';
import { costOf, paymentProblem } from './orderPayment';
import { strategyOf } from './orderRequest';
import type { PreparedOrder } from './prepareOrder';

interface OrderSummaryProps {
  /** As it was when the button was tapped: so it leaves. */
  readonly view: FuturesOrderFormView;
  readonly order: PreparedOrder;
  readonly onConfirm: (source: MarginSource | null) => void;
  /** Leverage or modes are others now, or a bonus is gone: the figures here don't hold any more. */
  readonly onOutdated: () => void;
}

const TYPE_WORDS = {
  limit: 'trade_limitOrder',
  market: 'trade_marketOrder',
  trigger: 'trade_trigger',
} as const;

/** An order with everything that it asks for and costs, before it leaves. */
export function OrderSummary({ view, order, onConfirm, onOutdated }: OrderSummaryProps) {
  const t = useText();
  const [isLastTime, setLastTime] = useState(false);
  const { form, contract, setting } = view;
  const { plan } = order;
  const texts = figureTexts(contract, t);
  const atMarket = isAtMarket(form);
  const targets = takesTargets(form) ? form.targets : null;
  const funds = useOrderFunds(contract) ?? null;
  const isBonusUsed = useChoice(usesBonus);
  const cost = plan.opens && setting ? costOf(plan, setting) : null;
  const usedFunds = cost && isBonusUsed ? funds : null;

  const config = useFuturesConfig(contract).data;
  const [offered] = useState(funds);
  const outdated =
    plan.opens && config !== setting?.config
      ? 'trade_settingsChangedMeanwhile'
      : cost && isBonusUsed && offered && !funds
        ? 'trade_bonusEnded'
        : null;

  const confirm = () => {
    if (outdated) {
      showToast(t(outdated));
      return onOutdated();
    }
    const problem = cost && paymentProblem(cost, funds, isBonusUsed);
    if (problem) {
      const available = texts.funds(funds?.own ?? null);
      return showToast(t(problem, { available }));
    }
    orderConfirmations[form.type].set(!isLastTime);
    onConfirm(plan.opens ? marginSourceOf(usedFunds, true) : null);
  };
  return (
    <div className="space-y-4">
      <PositionTitleRow
        symbol={contract.symbol}
        opens={plan.opens}
        buys={plan.buys}
        marginMode={setting?.config.marginModel}
        splitMode={setting?.config.mergeSplitFlag}
        leverage={plan.leverage}
      />
      <div>
        <LabelFigure label={t('trade_delegateType')} value={t(TYPE_WORDS[form.type])} />
        {form.type === 'trigger' && (
          <>
            <LabelFigure
              label={t('trade_triggerPrice')}
              value={texts.price(tryParseDecimal(form.triggerPrice))}
            />
            <LabelFigure
              label={t('trade_triggerType')}
              value={t(atMarket ? 'trade_marketPrice' : 'trade_limitPrice')}
            />
          </>
        )}
        <LabelFigure
          label={t('trade_orderPrice')}
          value={atMarket ? t('trade_bestMarketPrice') : texts.price(plan.price)}
        />
        {!atMarket && setting && (
          <LabelFigure label={t('trade_advSet')} value={strategyOf(form, setting.strategy)} />
        )}
        <LabelFigure label={t('trade_quantity')} value={texts.coins(plan.quantity)} />
        {plan.opens && (
          <>
            <LabelFigure label={t('trade_estDotMargin')} value={texts.margin(plan.margin)} />
            <LabelFigure
              label={t('trade_forecastLiqPrice')}
              value={texts.liquidation(usedFunds?.isTrading ? null : plan.liquidation)}
            />
          </>
        )}
        <FeeRow fee={plan.fee} contract={contract} takesCoupon={!usedFunds} />
        {targets && <TargetSummary targets={targets} view={view} order={order} />}
      </div>
      {cost && funds && <BonusPanel funds={funds} cost={cost} contract={contract} />}
      <CheckRow checked={isLastTime} onChange={setLastTime}>
        {t('trade_noTips')}
      </CheckRow>
      <Button
        kind={plan.buys ? 'rise' : 'fall'}
        label={t(plan.opens ? 'trade_confirmOpenPosition' : 'trade_confirm')}
        onClick={confirm}
      />
    </div>
  );
}

/** A long position gains above its price, a short one below it. */
const SIGNS: Readonly<Record<Side, { readonly profit: string; readonly loss: string }>> = {
  long: { profit: '≥', loss: '≤' },
  short: { profit: '≤', loss: '≥' },
};

interface TargetSummaryProps extends Pick<OrderSummaryProps, 'view' | 'order'> {
  readonly targets: TargetForm;
}

function TargetSummary({ targets, view: { contract }, order }: TargetSummaryProps) {
  const t = useText();
  const texts = figureTexts(contract, t);
  const { takeProfit, stopLoss, isPart } = targets;
  if (!takeProfit && !stopLoss) return null;
  const { targetVolume } = order.request;
  const signs = SIGNS[order.plan.side];
  const trigger = (sign: string, price: string) =>
    `${t('trade_latestPrice')} ${sign} ${texts.price(tryParseDecimal(price))}`;
  return (
    <>
      <LabelFigure
        label={t('trade_attachedTpslScope')}
        value={t(isPart ? 'trade_attachedTpslFixed' : 'trade_allPosition')}
      />
      {isPart && (
        <LabelFigure
          label={t('trade_attachedTpslQuantity')}
          value={texts.coins(tryParseDecimal(targetVolume)?.times(contract.multiplier) ?? null)}
        />
      )}
      {takeProfit && (
        <LabelFigure label={t('trade_tPTriggerPrice')} value={trigger(signs.profit, takeProfit)} />
      )}
      {stopLoss && (
        <LabelFigure label={t('trade_sLTriggerPrice')} value={trigger(signs.loss, stopLoss)} />
      )}
    </>
  );
}
