import { useState } from 'react';
import { orderConfirmations, usePresentContract } from '@/data/futures/account';
import { type FuturesOrderRequest, usesBonus } from '@/data/futures/orders';
import { tryParseDecimal } from '@/lib/decimal';
import type { Side } from '@/lib/futures';
import { useChoice } from '@/platform/storage';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import { useIsSettled } from '@/ui-kit/hooks/useIsSettled';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { SheetFooter } from '@/ui-kit/Sheet/SheetFooter';
import { showToast } from '@/ui-kit/Toast/showToast';
import { PositionTitleRow, triggerPassedText, triggerText } from '@/views/futures';
import { canClose, isAtMarket, type TargetForm, takesTargets } from '../form/FuturesOrderForm';
import { figureTexts } from '../form/figureTexts';
import { type OrderPlan, type OrderSetting, onlyEnds, opensInstead } from '../form/orderPlan';
import { ReplacedTargets } from '../form/ReplacedTargets';
import { type PlannedForm, useOpenedOrder } from '../form/useFuturesOrderForm';
import { BonusPanel } from './BonusPanel';
import { FeeRow } from './FeeRow';
import { costOf, paymentProblem } from './orderPayment';
import { strategyOf, targetContracts } from './orderRequest';
import { prepareOrder } from './prepareOrder';

interface OrderSummaryProps {
  /** What was entered when the button was tapped, by the settings of then. */
  readonly tapped: PlannedForm;
  readonly buys: boolean;
  readonly onConfirm: (request: FuturesOrderRequest) => void;
  /** Leverage, modes or the position are others now, or a bonus is gone: the user has chosen for what was. */
  readonly onOutdated: () => void;
}

const TYPE_WORDS = {
  limit: 'trade_limitOrder',
  market: 'trade_marketOrder',
  trigger: 'trade_trigger',
} as const;

/** An order with everything that it asks for and costs by the prices of now: so it leaves. */
export function OrderSummary({ tapped, buys, onConfirm, onOutdated }: OrderSummaryProps) {
  const t = useText();
  const { form } = tapped;
  // Some orders are asked about though the user wants no questions: that stays so.
  const [isLastTime, setLastTime] = useState(() => !orderConfirmations[form.type].get());
  const [isAsked, setAsked] = useState(false);
  const contract = usePresentContract(tapped.contract);
  const live = useOpenedOrder(contract, form, buys);
  // While the sheet slides away it shows what has left.
  const [confirmed, setConfirmed] = useState<PlannedForm | null>(null);
  const view = confirmed ?? live;
  const isBonusUsed = useChoice(usesBonus);
  const { setting, funds, trigger } = view;
  // A bonus may have come to light after the tap, and end before the next one.
  const [hadFunds, setHadFunds] = useState(tapped.funds !== null);
  if (funds && !hadFunds) setHadFunds(true);
  // Who was about to confirm has read of own money only.
  const isPayerRead = useIsSettled(funds ? 'bonus' : '') || !funds;
  const side = buys ? 'buy' : 'sell';
  const plan = view.plans?.[side];
  if (!setting || !plan) return null;
  const read = tapped.plans?.[side];
  const opens = plan.opens && !onlyEnds(plan);
  const texts = figureTexts(contract, t);
  const atMarket = isAtMarket(form);
  const targets = takesTargets(form) ? form.targets : null;
  const cost = plan.opens ? costOf(plan, setting) : null;
  const usedFunds = cost && isBonusUsed ? funds : null;

  const problem = cost && paymentProblem(cost, funds, isBonusUsed);
  // With one position for both sides trial funds help without a word, as long as they can.
  const isUnderstood = setting.config.positionModel === 'oneWay' && usedFunds?.isTrading === false;
  const hasChoice = cost !== null && funds !== null && (!isUnderstood || problem !== null);
  // Who changes his choice there can change it back.
  if (hasChoice && !isAsked) setAsked(true);

  const isOtherSetting = plan.opens
    ? setting.config !== tapped.setting?.config
    : !canClose(setting.config);
  const isBonusGone = cost && isBonusUsed && hadFunds && !funds;

  const confirm = () => {
    const outdated =
      (isOtherSetting && 'trade_settingsChangedMeanwhile') ||
      (isBonusGone && 'trade_bonusEnded') ||
      (read && opensInstead(read, plan) && 'trade_positionChangedMeanwhile');
    if (outdated) {
      showToast(t(outdated));
      return onOutdated();
    }
    if (problem) {
      const available = texts.funds(funds?.own ?? null);
      return showToast(t(problem, { available }));
    }
    const order = prepareOrder(view, buys);
    if (!order) return;
    if (form.type === 'trigger' && trigger.isPassed) {
      showToast(triggerPassedText(contract, form.triggerPrice));
      return onOutdated();
    }
    setConfirmed(view);
    orderConfirmations[form.type].set(!isLastTime);
    onConfirm(order.request);
  };
  return (
    <div className="space-y-4">
      <PositionTitleRow
        symbol={contract.symbol}
        opens={opens}
        buys={plan.buys}
        marginMode={setting.config.marginModel}
        splitMode={setting.config.mergeSplitFlag}
        leverage={plan.leverage}
      />
      <div>
        <LabelFigure label={t('trade_delegateType')} value={t(TYPE_WORDS[form.type])} />
        {form.type === 'trigger' && (
          <>
            <LabelFigure
              label={t('trade_triggerPrice')}
              value={triggerText(texts.price(tryParseDecimal(form.triggerPrice)), trigger.way, t)}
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
        {!atMarket && (
          <LabelFigure label={t('trade_advSet')} value={strategyOf(form, setting.strategy)} />
        )}
        <LabelFigure
          label={t('trade_quantity')}
          value={texts.coins(plan.quantity)}
          note={
            opens &&
            plan.ends?.gt(0) &&
            t('trade_closesAndOpens', {
              side: plan.side,
              closed: texts.coins(plan.ends),
              opened: texts.coins(plan.quantity?.minus(plan.ends) ?? null),
            })
          }
        />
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
        {targets && <TargetSummary targets={targets} setting={setting} plan={plan} />}
      </div>
      {cost && funds && isAsked && <BonusPanel funds={funds} cost={cost} contract={contract} />}
      {opens && view.bonus === 'unknown' && (
        <p className="text-12 text-warning">{t('trade_bonusUnknown')}</p>
      )}
      <CheckRow checked={isLastTime} onChange={setLastTime}>
        {t('trade_noTips')}
      </CheckRow>
      <SheetFooter>
        <Button
          kind={plan.buys ? 'rise' : 'fall'}
          label={t(opens ? 'trade_confirmOpenPosition' : 'trade_confirm')}
          loading={opens && (view.bonus === 'awaited' || !isPayerRead)}
          onClick={confirm}
        />
      </SheetFooter>
    </div>
  );
}

/** A long position gains above its price, a short one below it. */
const SIGNS: Readonly<Record<Side, { readonly profit: string; readonly loss: string }>> = {
  long: { profit: '≥', loss: '≤' },
  short: { profit: '≤', loss: '≥' },
};

interface TargetSummaryProps {
  readonly targets: TargetForm;
  readonly setting: OrderSetting;
  readonly plan: OrderPlan;
}

function TargetSummary({ targets, setting, plan }: TargetSummaryProps) {
  const t = useText();
  const { contract } = setting;
  const texts = figureTexts(contract, t);
  const { takeProfit, stopLoss, isPart } = targets;
  if (!takeProfit && !stopLoss) return null;
  if (onlyEnds(plan)) {
    return <p className="mt-1 text-12 text-warning">{t('trade_closesWithoutTargets')}</p>;
  }
  const part = targetContracts(targets, plan.contracts, contract);
  const signs = SIGNS[plan.side];
  const trigger = (sign: string, price: string) => (
    <>
      {t('trade_latestPrice')} {sign} <bdi>{texts.price(tryParseDecimal(price))}</bdi>
    </>
  );
  return (
    <>
      <LabelFigure
        label={t('trade_attachedTpslScope')}
        value={t(isPart ? 'trade_attachedTpslFixed' : 'trade_allPosition')}
      />
      {isPart && (
        <LabelFigure
          label={t('trade_attachedTpslQuantity')}
          value={texts.coins(part?.times(contract.multiplier) ?? null)}
        />
      )}
      {takeProfit && (
        <LabelFigure label={t('trade_tPTriggerPrice')} value={trigger(signs.profit, takeProfit)} />
      )}
      {stopLoss && (
        <LabelFigure label={t('trade_sLTriggerPrice')} value={trigger(signs.loss, stopLoss)} />
      )}
      <ReplacedTargets targets={targets} setting={setting} sides={[plan.buys ? 'BUY' : 'SELL']} />
    </>
  );
}
