import { type MarketSymbol, useIsOpenForTrading } from '@/data/markets';
import { formatDate } from '@/lib/dates';
import { serverNowMs } from '@/net/http';
import { useText } from '@/texts';
import { Countdown } from '@/ui-kit/Countdown/Countdown';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { RowChange, RowPriceWithValue } from '../rows/RowFigures';
import { SymbolBadges } from '../symbols/SymbolBadges';
import { SymbolIcon } from '../symbols/SymbolIcon';
import { SymbolName } from '../symbols/SymbolName';

interface NewListingCardProps {
  readonly listing: MarketSymbol;
  readonly onClick: () => void;
}

export function NewListingCard({ listing, onClick }: NewListingCardProps) {
  const t = useText();
  const { market, symbol, openTime } = listing;
  const isOpen = useIsOpenForTrading(market, symbol);
  return (
    <PressableSurface
      onClick={onClick}
      className="flex h-18 w-full items-center gap-3 overflow-clip rounded-xl bg-fill px-3 text-start"
    >
      <SymbolIcon market={market} symbol={symbol} size={28} />
      <span className="min-w-0 flex-1">
        <span className="flex items-center gap-1">
          <SymbolName market={market} symbol={symbol} className="text-14" />
          <SymbolBadges amongNew market={market} symbol={symbol} />
        </span>
        {isOpen && (
          <span className="mt-0.5 block truncate text-11 text-tertiary">
            {t('market_newCoinLaunchDate')} {openTime > 0 && formatDate(openTime, 'yyyy-MM-dd')}
          </span>
        )}
      </span>
      {isOpen ? (
        <>
          <RowPriceWithValue market={market} symbol={symbol} />
          <RowChange market={market} symbol={symbol} />
        </>
      ) : (
        <span className="flex flex-col items-end gap-0.5">
          <span className="text-11 text-tertiary">{t('market_releaseTime')}</span>
          <Countdown until={openTime} now={serverNowMs} className="text-14" />
        </span>
      )}
    </PressableSurface>
  );
}
