/*
 * Shows upcoming and recent listings of one market as cards in a carousel. The list comes from a
 * hook, and each card asks separately whether its own symbol is open, which decides between a
 * countdown and live figures. A tap passes only the symbol to `onChoose`, since the caller already
 * knows the market.
 */
import {
  type MarketSymbol,
  type MarketType,
  useIsOpenForTrading,
  useNewListings,
} from '@/data/markets';
import { formatDate } from '@/lib/dates';
import { serverNowMs } from '@/net/http';
import { useText } from '@/texts';
import { Carousel } from '@/ui-kit/Carousel/Carousel';
import { Countdown } from '@/ui-kit/Countdown/Countdown';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { RowChange, RowPriceWithValue } from '../rows/RowFigures';
import { SymbolBadges, SymbolIcon, SymbolName } from '../symbols/SymbolName';

interface NewListingsProps {
  readonly market: MarketType;
  /** Limits the list to this quote coin. */
  readonly quote?: string;
  readonly onChoose: (symbol: string) => void;
}

/**
 * Carousel of symbols that open for trading soon, with a countdown, and of those that have just
 * opened. Renders nothing if there are none.
 */
export function NewListings({ market, quote = '', onChoose }: NewListingsProps) {
  const t = useText();
  const listings = useNewListings({ market, quote });
  // Returning null also drops the padding around the carousel, so an empty list leaves no gap. The
  // return has to stay below the hooks, which must run in the same order on each render.
  if (listings.length === 0) return null;
  return (
    <div className="px-4 pt-2 pb-3">
      <Carousel
        label={t('market_newCoinLaunchDate')}
        slides={listings.map((listing) => (
          <NewListingCard
            key={listing.symbol}
            listing={listing}
            onClick={() => onChoose(listing.symbol)}
          />
        ))}
      />
    </div>
  );
}

interface NewListingCardProps {
  readonly listing: MarketSymbol;
  readonly onClick: () => void;
}

function NewListingCard({ listing, onClick }: NewListingCardProps) {
  const t = useText();
  const { market, symbol, openTime } = listing;
  // This flag switches two places of the card at once: before the opening there is a countdown on
  // the right and no second line under the name, afterwards price and change on the right and the
  // launch date under the name. An `openTime` of 0 leaves out the date but keeps its label. The
  // countdown is given the server's clock, because the clock of the device may be wrong.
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
          <SymbolBadges hidesNewBadge market={market} symbol={symbol} />
        </span>
        {isOpen && (
          <span className="mt-0.5 block text-11 text-tertiary leading-tight">
            {t('market_newCoinLaunchDate')}{' '}
            {openTime > 0 && (
              <bdi className="whitespace-nowrap">{formatDate(openTime, 'yyyy-MM-dd')}</bdi>
            )}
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
