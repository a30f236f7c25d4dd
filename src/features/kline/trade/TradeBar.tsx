/*
 * Shows the actions below a chart and leads to the order form. The market decides the wording, the
 * target page and whether the edition switch appears, while the symbol and side travel as
 * parameters of the navigation.
 */
import { SlidersHorizontal } from 'lucide-react';
import type { SymbolRef } from '@/data/markets';
import { go, mainLocation } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { IconCaptionButton } from '@/ui-kit/IconCaptionButton/IconCaptionButton';
import { ConnectionNotice } from '@/views/markets';
import { LabelledEditionSwitch } from '../edition/LabelledEditionSwitch';

/**
 * Without `onSettings`, the settings button isn't rendered.
 */
interface TradeBarProps extends SymbolRef {
  /** Opens the settings of the chart. */
  readonly onSettings?: () => void;
}

/** Buttons that open the order form with buy or sell already selected. */
export function TradeBar({ market, symbol, onSettings }: TradeBarProps) {
  const t = useText();
  // Any market other than spot is treated as futures, in the labels as well as in the target.
  const isSpot = market === 'spot';
  // For example, the second button on a futures symbol goes to the `futures` main location with
  // `side: 'SELL'`.
  const openTradePage = (side: 'BUY' | 'SELL') =>
    go(mainLocation(isSpot ? 'spot' : 'futures'), { symbol, side });
  // `relative` anchors the connection notice, which sits 16px above the bar and takes no space in
  // the row.
  return (
    <div className="relative flex items-center gap-2 min-[360px]:gap-3">
      <ConnectionNotice market={market} className="bottom-[calc(100%+16px)]" />
      {isSpot && <LabelledEditionSwitch />}
      {onSettings && (
        <IconCaptionButton
          icon={SlidersHorizontal}
          caption={t('market_settings')}
          onClick={onSettings}
        />
      )}
      <Button
        kind="rise"
        label={t(isSpot ? 'market_buy' : 'market_buyOpenLong')}
        onClick={() => openTradePage('BUY')}
      />
      <Button
        kind="fall"
        label={t(isSpot ? 'market_sell' : 'market_sellOpenShort')}
        onClick={() => openTradePage('SELL')}
      />
    </div>
  );
}
