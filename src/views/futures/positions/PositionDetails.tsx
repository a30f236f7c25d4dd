/*
 * Builds the expanded part of a position card: the grid of figures, the realised profit, the take
 * profit and stop loss prices and the target counts. Values arrive as decimal strings, are parsed,
 * and are then formatted by the rules of the position's contract. Figures that depend on the mark
 * price or the margin account are small components with their own hooks, so that the main
 * component needn't read those. The user's choice of unit affects two places that must agree: the
 * coin in the size label and the number below it.
 */
import { ChevronDown, SquarePen } from 'lucide-react';
import type { ReactNode } from 'react';
import {
  type FuturesPosition,
  holdingOf,
  useMarkPrice,
  useOwnMarginAccount,
  usePositionUnit,
} from '@/data/futures/account';
import { type MarketSymbol, useSymbol } from '@/data/markets';
import { tryParseDecimal } from '@/lib/decimal';
import { positionSize, positionValue } from '@/lib/futures';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { Divider } from '@/ui-kit/Divider/Divider';
import { DottedUnderlineText } from '@/ui-kit/DottedUnderlineText/DottedUnderlineText';
import { Icon } from '@/ui-kit/Icon';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { signedValueColour } from '@/ui-kit/theme/priceColours';
import { contractFormatters, NONE } from '../labels/contractFormatters';
import { InReadingOrder } from '../labels/InReadingOrder';
import { choosePositionUnit } from './choosePositionUnit';
import { explainRealisedProfit } from './explainRealisedProfit';
import { MarginRatio } from './MarginRatio';
import { PositionFigures } from './PositionFigures';
import { openMarginSheet, openTargetSheet } from './positionSheets';
import { TargetCounts } from './TargetCounts';

interface PositionDetailsProps {
  readonly position: FuturesPosition;
}

/** Figures that are displayed when the card is expanded. */
export function PositionDetails({ position }: PositionDetailsProps) {
  const t = useText();
  // Can be undefined, so everything below has to work without the contract's data.
  const contract = useSymbol('future', position.symbol);
  const unit = usePositionUnit();
  const format = contractFormatters(contract);
  const { marginCoin, positionType, openAmount, profitRealizedAmount } = position;
  // Already formatted, because the same text is displayed and, for isolated positions, also read
  // out in the label of the button.
  const margin = format.money(tryParseDecimal(openAmount));
  // Kept as text because the colour of the row is derived from it as well.
  const realised = format.signedMoney(tryParseDecimal(profitRealizedAmount));
  // Must follow the same choice as `Size`: the base coin for a size in coins, the margin coin for
  // a value. Only the base coin depends on the contract, so only that case needs the placeholder.
  const sizeCoin = unit === 'base' ? (contract?.base ?? NONE) : marginCoin;
  return (
    <div className="space-y-3">
      <PositionFigures
        position={position}
        size={{
          label: (
            <FigureButton onClick={() => choosePositionUnit(position)} icon={ChevronDown}>
              {`${t('trade_positionName')} (${sizeCoin})`}
            </FigureButton>
          ),
          value: <Size position={position} contract={contract} />,
        }}
        margin={
          positionType === 'isolated' ? (
            <FigureButton
              label={`${t('trade_setMargin')} ${margin}`}
              onClick={() => openMarginSheet(position)}
              icon={SquarePen}
            >
              {margin}
            </FigureButton>
          ) : (
            margin
          )
        }
        marginRatio={<OwnMarginRatio position={position} />}
      />
      <Divider />
      <div>
        <LabelledValue
          size="small"
          label={
            <DottedUnderlineText onClick={() => explainRealisedProfit(position)}>
              {`${t('trade_realizedPnl')} (${marginCoin})`}
            </DottedUnderlineText>
          }
          value={realised}
          valueClassName={signedValueColour(realised)}
        />
        <Targets position={position} />
        <TargetCounts position={position} />
      </div>
    </div>
  );
}

/**
 * A component of its own because it calls a hook for the account: updates from there then
 * re-render this cell and not all of the details. It is meant for positions held in the user's own
 * account.
 */
const OwnMarginRatio = ({ position }: PositionDetailsProps) => (
  <MarginRatio position={position} account={useOwnMarginAccount(position.marginCoin)} />
);

interface FigureButtonProps {
  readonly children: ReactNode;
  readonly icon: typeof ChevronDown;
  /**
   * Replaces the visible content for screen readers, so it has to repeat any value shown there.
   * Without it the content itself is read.
   */
  readonly label?: string;
  readonly onClick: () => void;
}

/**
 * A figure that can be tapped, with an icon that hints at what happens: a chevron for a choice, a
 * pen for editing.
 */
const FigureButton = ({ children, icon, label, onClick }: FigureButtonProps) => (
  <PressableSurface
    aria-label={label}
    onClick={onClick}
    className="touch-target inline-flex items-center gap-1 rounded text-start"
  >
    {children}
    <Icon icon={icon} size={12} className="text-tertiary" />
  </PressableSurface>
);

interface SizeProps extends PositionDetailsProps {
  readonly contract: MarketSymbol<'future'> | undefined;
}

/**
 * A string, so that the limit in the comparison and the one displayed are the same text.
 */
const MIN_VALUE = '0.01';

/** Size in coins, or its current value, depending on the user's choice. */
function Size({ position, contract }: SizeProps) {
  // Read before the branch, since both units need it and hooks must run in the same order on every
  // render.
  const price = useMarkPrice(position);
  const holding = holdingOf(position, contract);
  if (usePositionUnit() === 'base') {
    return contractFormatters(contract).coins(positionSize(holding, price));
  }
  // The value is missing when it can't be calculated, and then the comparison below is skipped and
  // the placeholder is returned. A value of 0.004 becomes ＜0.01 because two decimals would show it
  // as zero, while exactly 0.01 is formatted normally.
  const value = positionValue(holding, price);
  if (value?.lt(MIN_VALUE)) return `＜${MIN_VALUE}`;
  return value ? formatDecimal(value, 2) : NONE;
}

/**
 * The nearest take profit and stop loss, if set. A long position takes profit above the market
 * price, a short one below it.
 */
function Targets({ position }: PositionDetailsProps) {
  const t = useText();
  const { price } = contractFormatters(useSymbol('future', position.symbol));
  // The names seem reversed but aren't: the lowest trigger price is the nearest one above the
  // market, the highest the nearest one below it.
  const { triggerMinPrice: above, triggerMaxPrice: below } = position;
  // The row disappears only if neither is set. With a single target it stays, and both places are
  // still filled by the formatter.
  if (above === null && below === null) return null;
  // Puts take profit first. With 110 above and 90 below, a long position gives 110 / 90 and a
  // short one 90 / 110.
  const targets = position.orderSide === 'BUY' ? [above, below] : [below, above];
  const [takeProfit, stopLoss] = targets.map((target) => price(tryParseDecimal(target)));
  return (
    <LabelledValue
      size="small"
      label={t('trade_tpsl')}
      value={
        <PressableSurface
          aria-label={`${t('trade_tpsl')} ${takeProfit} / ${stopLoss}, ${t('trade_edit')}`}
          onClick={() => openTargetSheet(position)}
          className="touch-target rounded"
        >
          <InReadingOrder>
            <span className="text-rise">{takeProfit}</span>
            {' / '}
            <span className="text-fall">{stopLoss}</span>
          </InReadingOrder>
        </PressableSurface>
      }
    />
  );
}
