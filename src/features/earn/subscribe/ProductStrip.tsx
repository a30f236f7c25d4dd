import { useQuery } from '@tanstack/react-query';
import { type EarnProduct, type EarnProductDetail, earnQueries } from '@/data/earn';
import { useText } from '@/texts';
import { Choice } from '@/ui-kit/Choice/Choice';
import { PRODUCT_TYPES } from '@/views/earn';
import { ChoiceStrip } from '../products/ChoiceStrip';
import { earnRate } from '../products/earnRate';
import { productStatus } from '../products/productStatus';

type Offer = Pick<
  EarnProduct,
  'id' | 'productType' | 'annualRate' | 'status' | 'lockPeriod' | 'coin'
>;

const sameCoin = (one: string, other: string) => one.toUpperCase() === other.toUpperCase();

/** All products of a coin; the opened one is there too when the list lacks it. */
function offersOf(products: readonly EarnProduct[], shown: EarnProductDetail): readonly Offer[] {
  const offers = products.filter(({ coin }) => sameCoin(coin, shown.coin));
  if (offers.some(({ id }) => id === shown.productId)) return offers;
  return [{ ...shown, id: shown.productId, lockPeriod: null }, ...offers];
}

interface ProductStripProps {
  readonly product: EarnProductDetail;
  readonly chosen: string;
  readonly onChoose: (id: string) => void;
}

/** The kinds and terms in which a coin can be invested. */
export function ProductStrip({ product, chosen, onChoose }: ProductStripProps) {
  const { data: products = [] } = useQuery(earnQueries.products);
  return (
    <ChoiceStrip chosen={chosen}>
      {offersOf(products, product).map((offer) => (
        <OfferCard
          key={offer.id}
          offer={offer}
          isChosen={offer.id === chosen}
          onClick={() => onChoose(offer.id)}
        />
      ))}
    </ChoiceStrip>
  );
}

interface OfferCardProps {
  readonly offer: Offer;
  readonly isChosen: boolean;
  readonly onClick: () => void;
}

function OfferCard({ offer, isChosen, onClick }: OfferCardProps) {
  const t = useText();
  const { productType, lockPeriod, annualRate, status } = offer;
  const isAvailable = status === 'SUBSCRIBING' || status === 'PENDING';
  return (
    <Choice
      chosen={isChosen}
      onClick={onClick}
      className={`min-w-28 shrink-0 space-y-1 rounded-xl border px-3 py-2 text-start ${isAvailable ? '' : 'opacity-60'}`}
    >
      <span className="flex justify-between gap-3 text-12">
        <span>
          {productType && t(PRODUCT_TYPES[productType])}
          {lockPeriod ? ` · ${lockPeriod}${t('assets_unitDay')}` : ''}
        </span>
        {status !== 'SUBSCRIBING' && <span>{productStatus(status)}</span>}
      </span>
      <bdi className="block font-bold text-16 tabular-nums">{earnRate(annualRate)}</bdi>
    </Choice>
  );
}
