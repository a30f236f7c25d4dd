import { type Decimal, tryParseDecimal } from '@/lib/decimal';
import { divideOrNull, type NullableDecimal, whenKnown } from '@/lib/futures';
import { formatDecimal, prefixPlusSign } from '@/lib/numbers';
import { l10nTranslate } from '@/texts';
import { contractFormatters } from '@/views/futures';
import { advisedPriceText } from '../toAdvisedContract';
import { ratioText } from './advice/AdviceFrame';
import { adviceTextsFor } from './adviceTexts';
import type { Json } from './joinSteps';
import { riskTexts, writtenRiskTexts } from './riskTexts';
import type { StepKind } from './steps';
import type { PlannedStep } from './usePlannedSteps';

interface Row {
  readonly label: string;
  readonly value: string | null;
  readonly colour?: string;
  /** Explanation that appears when the user taps the label. */
  readonly tip?: string;
}

/**
 * How a step is displayed before it is sent. All values that will be sent come from the step
 * itself, not from the exchange's texts.
 */
export interface StepRows {
  readonly title: string;
  /** The most important values. */
  readonly boxes: readonly Row[];
  /** Displayed above `rows`. */
  readonly heading?: string;
  readonly rows: readonly Row[];
  readonly note?: string;
}

const MONEY_PLACES = 2;

/** Small values get more decimals, so that they aren't displayed as 0. */
const placesFor = (value: Decimal) => (value.abs().lt(0.1) ? 3 : 1);
const ratio = (value: NullableDecimal) =>
  value && formatDecimal(value, placesFor(value), { mode: 'round', trimZeros: true });
const percent = (part: NullableDecimal) => (part ? `${ratio(part.times(100))}%` : null);
const money = (amount: NullableDecimal, quote: string) =>
  amount ? `${formatDecimal(amount, MONEY_PLACES, { mode: 'round' })} ${quote}` : null;
const times = (leverage: number | null | undefined) => (leverage ? `${leverage}X` : null);

/** Old and new liquidation price in the exchange's description of a step. */
const LIQUIDATION = /(?:强平价|強平價|liquidation price)\s*\$?([\d,.]+)\s*[→-]+\s*\$?([\d,.]+)/i;

function contextOf({ advised, held, outgoing }: PlannedStep) {
  const contract = held?.contract;
  const price = (figure: NullableDecimal) => advisedPriceText(figure, contract);
  const size =
    contract && outgoing && 'contracts' in outgoing
      ? outgoing.contracts.times(contract.multiplier)
      : null;
  return {
    quote: contract?.quote ?? '',
    price,
    size,
    sizeText: size && `${contractFormatters(contract).coins(size)} ${contract?.base}`,
    risk: riskTexts(advised.riskAfter),
  };
}

type MakeRows = (planned: PlannedStep, written: Json) => StepRows;

const t = l10nTranslate;

const RISKS = ['risk_after', 'riskAfter', 'new_risk_level'];

/** Returns the risk after the step, from the exchange's additional texts. */
function writtenRisk(written: Json, symbol: string) {
  const { text } = adviceTextsFor(written, 'reduce_items', symbol);
  const [number = null] = RISKS.flatMap((name) => text(name) ?? []);
  return writtenRiskTexts(number, text('new_risk_level_text'));
}

const reducePosition: MakeRows = (planned, written) => {
  const { step, advised } = planned;
  const { symbol, currentPrice } = advised;
  const { size, sizeText, quote, ...context } = contextOf(planned);
  const released = whenKnown({ size, currentPrice }, (known) =>
    known.size.times(known.currentPrice),
  );
  const risk = advised.riskAfter === null ? writtenRisk(written, symbol) : context.risk;
  return {
    title: t('ai_reduceTitle', { symbol }),
    boxes: [{ label: '', value: percent(step.part) }],
    rows: [
      { label: t('ai_stepQuantity'), value: sizeText },
      { label: t('ai_aiReleaseFundsLabel'), value: money(released, quote) },
      { label: t('ai_aiRebalanceNewRiskLevel'), value: risk.text, colour: risk.colour },
    ],
  };
};

const reduceLeverage: MakeRows = (planned, written) => {
  const { step, advised, outgoing } = planned;
  const { symbol } = advised;
  const { risk, price } = contextOf(planned);
  const levels =
    outgoing?.kind === 'reduceLeverage'
      ? outgoing
      : { from: step.currentLeverage, to: step.targetLeverage };
  const priceIn = (text: string) => price(tryParseDecimal(text.replaceAll(',', '')));
  const [, before, after] = LIQUIDATION.exec(step.description) ?? [];
  const { metrics } = adviceTextsFor(written, 'leverage_items', symbol);
  const own = [
    ...(before && after
      ? [
          {
            label: t('ai_aiAccountScanLiquidationPriceLabel'),
            value: `${priceIn(before)} → ${priceIn(after)}`,
          },
        ]
      : []),
    { label: t('ai_aiRebalanceNewRiskLevel'), value: risk.text, colour: risk.colour },
  ];
  return {
    title: t('ai_aiLeveragePositionLabel', { symbol }),
    boxes: [
      { label: t('ai_leverageFrom'), value: times(levels.from), colour: 'text-tertiary' },
      { label: t('ai_leverageTo'), value: times(levels.to) },
    ],
    rows: metrics.length > 0 ? metrics : own,
  };
};

/**
 * Returns the leverage that the order will have. The exchange lowers the leverage before it places
 * any orders.
 */
const leverageAfterwards = ({ held, others }: PlannedStep) =>
  others.find((one) => one.kind === 'reduceLeverage')?.to ?? held?.open.leverageLevel;

const addPosition: MakeRows = (planned, written) => {
  const { step, advised, outgoing } = planned;
  const { symbol } = advised;
  const { price, sizeText, quote } = contextOf(planned);
  const sent = outgoing?.kind === 'addPosition' ? outgoing : null;
  const target = (figure: NullableDecimal | undefined) =>
    sent && !figure ? t('ai_targetNone') : price(figure ?? null);
  const { rValue, weight } = step.addition ?? {};
  const told = adviceTextsFor(written, 'add_items', symbol).text('r_value');
  return {
    title: t('ai_aiAddPageIncreasePositionTitle', { symbol }),
    boxes: [
      {
        label: t('ai_aiAddPageIncreasePriceLabel', { quote }),
        value: price(sent?.price ?? step.addition?.price ?? null),
      },
      { label: t('ai_stepQuantity'), value: sizeText },
    ],
    heading: t('ai_aiAddPageOptimizationInfo'),
    rows: [
      {
        label: t('ai_aiSuggestedPositionLabel'),
        value: weight ? `${formatDecimal(weight, 2, { trimZeros: true })}%` : null,
      },
      {
        label: t('ai_aiTradingPlanLeverageLabel'),
        value: times(leverageAfterwards(planned)),
      },
      { label: t('ai_aiAddPageTakeProfitPrice'), value: target(sent?.takeProfit) },
      { label: t('ai_aiAddPageStopLossPrice'), value: target(sent?.stopLoss) },
      {
        label: t('ai_aiAddPageRValueLabel'),
        value: rValue ? ratioText(rValue) : told,
        colour: 'text-success',
        tip: t('ai_aiRebalanceRValueTip'),
      },
    ],
  };
};

/**
 * The price in the advice is outdated, so distance and loss are calculated from the latest price.
 */
const setStopLoss: MakeRows = (planned) => {
  const { step, advised, lastPrice } = planned;
  const { symbol } = advised;
  const { size, price, quote } = contextOf(planned);
  const away = whenKnown({ stop: step.stopLoss, lastPrice }, (known) =>
    known.stop.minus(known.lastPrice),
  );
  const loss = whenKnown({ size, away }, (known) => known.size.times(known.away.abs()));
  const distance = percent(
    whenKnown({ away, lastPrice }, (known) => divideOrNull(known.away, known.lastPrice)),
  );
  return {
    title: t('ai_aiStopLossTierLabel', { symbol }),
    boxes: [{ label: t('ai_aiStopLossLabel'), value: price(step.stopLoss) }],
    rows: [
      { label: t('ai_stepQuantity'), value: t('ai_wholePosition') },
      { label: t('ai_aiDistanceToMarkPriceLabel'), value: distance && prefixPlusSign(distance) },
      { label: t('ai_aiMaxLossLabel'), value: money(loss, quote) },
    ],
    note: t('ai_stopLossIsLimit'),
  };
};

const MAKERS: Readonly<Record<StepKind, MakeRows>> = {
  reducePosition,
  reduceLeverage,
  addPosition,
  setStopLoss,
};

export const stepRows: MakeRows = (planned, written) => MAKERS[planned.step.kind](planned, written);
