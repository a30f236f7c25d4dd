import { type MarketType, useNewListings } from '@/data/markets';
import { useText } from '@/texts';
import { Carousel } from '@/ui-kit/Carousel/Carousel';
import { NewListingCard } from './NewListingCard';

interface NewListingsProps {
  readonly market: MarketType;
  /** Only those that are priced in this coin. */
  readonly quote?: string;
  readonly onChoose: (symbol: string) => void;
}

/** Coins that open soon, counting down, and those that have just opened. Nothing when there are none. */
export function NewListings({ market, quote = '', onChoose }: NewListingsProps) {
  const t = useText();
  const listings = useNewListings({ market, quote });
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
