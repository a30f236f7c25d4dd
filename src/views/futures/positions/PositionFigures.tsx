/*
 * Lays out the six figures of a position in a grid. Average open price, mark price and liquidation
 * price are derived here from the position itself. Size, margin and margin ratio are supplied by
 * the caller, because their content and their buttons depend on whose position it is and what may
 * be changed.
 */
import type { ReactNode } from 'react';
import type { FuturesPosition } from '@/data/futures/account';
import { useSymbol } from '@/data/markets';
import { tryParseDecimal } from '@/lib/decimal';
import { l10nTranslate, useText } from '@/texts';
import { DottedUnderlineText } from '@/ui-kit/DottedUnderlineText/DottedUnderlineText';
import { LabelledValueGrid } from '@/ui-kit/LabelledValue/LabelledValueGrid';
import { showTip } from '@/ui-kit/TipSheet/showTip';
import { contractFormatters } from '../labels/contractFormatters';
import { MarkPrice } from './LiveFigures';
import { liquidationPriceOf } from './liquidationPriceOf';

interface PositionFiguresProps {
  readonly position: FuturesPosition;
  /**
   * The label comes with the value because it names the coin that the value is counted in.
   */
  readonly size: { readonly label: ReactNode; readonly value: ReactNode };
  readonly margin: ReactNode;
  /** `<MarginRatio />`, with the account that holds the position. */
  readonly marginRatio: ReactNode;
}

/**
 * Runs on a tap, outside of rendering, where the `useText` hook can't be called. Hence the direct
 * translation function.
 */
const explainMarginRatio = () =>
  showTip({
    title: l10nTranslate('trade_positionMarginRatio'),
    message: l10nTranslate('trade_positionMarginRatioDesc'),
  });

export function PositionFigures({ position, size, margin, marginRatio }: PositionFiguresProps) {
  const t = useText();
  // Shared by the open price and the liquidation price, so both follow the rules of the same
  // contract.
  const format = contractFormatters(useSymbol('future', position.symbol));
  // The two figures whose labels can be elements carry an `id`. The others have a plain text label
  // that can tell them apart.
  return (
    <LabelledValueGrid
      figures={[
        { id: 'size', ...size },
        { label: `${t('trade_margin')} (${position.marginCoin})`, value: margin },
        {
          id: 'marginRatio',
          label: (
            <DottedUnderlineText onClick={explainMarginRatio}>
              {t('trade_positionMarginRatio')}
            </DottedUnderlineText>
          ),
          value: marginRatio,
        },
        {
          label: t('trade_avgOpenPrice'),
          value: format.price(tryParseDecimal(position.openAvgPrice)),
        },
        { label: t('trade_markPrice'), value: <MarkPrice position={position} /> },
        {
          label: t('trade_forecastLiqPrice'),
          value: format.liquidation(liquidationPriceOf(position), t),
        },
      ]}
    />
  );
}
