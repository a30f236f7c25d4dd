import { type Decimal, tryParseDecimal } from '@/lib/decimal';
import { type Figure, quotient, whenKnown } from '@/lib/futures';
import { formatDecimal, prefixPlusSign } from '@/lib/numbers';
import { l10nTranslate } from '@/texts';
import { contractFigures } from '@/views/futures';
import { advisedPriceText } from '../advisedContract';
import { ratioText } from './advice/AdviceFrame';
import type { Json } from './joinSteps';
import { riskTexts, writtenRiskTexts } from './riskTexts';
import type { StepKind } from './steps';
import type { PlannedStep } from './usePlannedSteps';
import { writtenFor } from './written';

interface Row {
  readonly label: string;
  readonly value: string | null;
  readonly colour?: string;
  /** Explains the label. */
  readonly tip?: string;
}

/** How a step is shown before it goes out. What leaves with it comes from the step itself. */
export interface StepRows {
  readonly title: string;
  /** What counts most. */
  readonly boxes: readonly Row[];
  /** Above the rows. */
  readonly heading?: string;
  readonly rows: readonly Row[];
  readonly note?: string;
}

const MONEY_PLACES = 2;

/** What is close to nothing isn't nothing. */
const placesFor = (value: Decimal) => (value.abs().lt(0.1) ? 3 : 1);
const ratio = (value: Figure) =>
  value && formatDecimal(value, placesFor(value), { mode: 'round', trimZeros: true });
const percent = (part: Figure) => (part ? `${ratio(part.times(100))}%` : null);
const money = (amount: Figure, quote: string) =>
  amount ? `${formatDecimal(amount, MONEY_PLACES, { mode: 'round' })} ${quote}` : null;
const times = (leverage: number | null | undefined) => (leverage ? `${leverage}X` : null);

/** Of the changes that the exchange describes in words. */
const LIQUIDATION = /(?:强平价|強平價|liquidation price)\s*\$?([\d,.]+)\s*[→-]+\s*\$?([\d,.]+)/i;

function contextOf({ advised, held, outgoing }: PlannedStep) {
  const contract = held?.contract;
  const price = (figure: Figure) => advisedPriceText(figure, contract);
  const size =
    contract && outgoing && 'contracts' in outgoing
      ? outgoing.contracts.times(contract.multiplier)
      : null;
  return {
    quote: contract?.quote ?? '',
    price,
    size,
    sizeText: size && `${contractFigures(contract).coins(size)} ${contract?.base}`,
    risk: riskTexts(advised.riskAfter),
  };
}

type MakeRows = (planned: PlannedStep, written: Json) => StepRows;

const t = l10nTranslate;

const RISKS = ['risk_after', 'riskAfter', 'new_risk_level'];

/** The risk afterwards, as the exchange has written it besides. */
function writtenRisk(written: Json, symbol: string) {
  const { text } = writtenFor(written, 'reduce_items', symbol);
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
  const { metrics } = writtenFor(written, 'leverage_items', symbol);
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

/** The one that will hold: a plan lowers it before it orders anything. */
const leverageAfterwards = ({ held, others }: PlannedStep) =>
  others.find((one) => one.kind === 'reduceLeverage')?.to ?? held?.open.leverageLevel;

const addPosition: MakeRows = (planned, written) => {
  const { step, advised, outgoing } = planned;
  const { symbol } = advised;
  const { price, sizeText, quote } = contextOf(planned);
  const sent = outgoing?.kind === 'addPosition' ? outgoing : null;
  const target = (figure: Figure | undefined) =>
    sent && !figure ? t('ai_targetNone') : price(figure ?? null);
  const { rValue, weight } = step.addition ?? {};
  const told = writtenFor(written, 'add_items', symbol).text('r_value');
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

/** The advice knows the price of its own time: what the order means is worked out from that of now. */
const setStopLoss: MakeRows = (planned) => {
  const { step, advised, lastPrice } = planned;
  const { symbol } = advised;
  const { size, price, quote } = contextOf(planned);
  const away = whenKnown({ stop: step.stopLoss, lastPrice }, (known) =>
    known.stop.minus(known.lastPrice),
  );
  const loss = whenKnown({ size, away }, (known) => known.size.times(known.away.abs()));
  const distance = percent(
    whenKnown({ away, lastPrice }, (known) => quotient(known.away, known.lastPrice)),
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
