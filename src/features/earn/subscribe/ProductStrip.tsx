import { useQuery } from '@tanstack/react-query';
import { type EarnProduct, type EarnProductDetail, earnQueries } from '@/data/earn';
import { useText } from '@/texts';
import { ChoiceButton } from '@/ui-kit/ChoiceButton/ChoiceButton';
import { PRODUCT_TYPE_LABELS } from '@/views/earn';
import { ChoiceStrip } from '../products/ChoiceStrip';
import { formatEarnRate } from '../products/formatEarnRate';
import { productStatusText } from '../products/productStatusText';

type Offer = Pick<
  EarnProduct,
  'id' | 'productType' | 'annualRate' | 'status' | 'lockPeriod' | 'coin'
>;

const sameCoin = (one: string, other: string) => one.toUpperCase() === other.toUpperCase();

/** Returns all products of a coin, including the opened one if the list lacks it. */
function offersOf(products: readonly EarnProduct[], opened: EarnProductDetail): readonly Offer[] {
  const offers = products.filter(({ coin }) => sameCoin(coin, opened.coin));
  if (offers.some(({ id }) => id === opened.productId)) return offers;
  return [{ ...opened, id: opened.productId, lockPeriod: null }, ...offers];
}

interface ProductStripProps {
  readonly product: EarnProductDetail;
  readonly selectedId: string;
  readonly onSelect: (id: string) => void;
}

/** Lets the user switch between the products of a coin. */
export function ProductStrip({ product, selectedId, onSelect }: ProductStripProps) {
  const { data: products = [] } = useQuery(earnQueries.products);
  return (
    <ChoiceStrip selectedId={selectedId}>
      {offersOf(products, product).map((offer) => (
        <OfferCard
          key={offer.id}
          offer={offer}
          isSelected={offer.id === selectedId}
          onClick={() => onSelect(offer.id)}
        />
      ))}
    </ChoiceStrip>
  );
}

interface OfferCardProps {
  readonly offer: Offer;
  readonly isSelected: boolean;
  readonly onClick: () => void;
}

function OfferCard({ offer, isSelected, onClick }: OfferCardProps) {
  const t = useText();
  const { productType, lockPeriod, annualRate, status } = offer;
  const isAvailable = status === 'SUBSCRIBING' || status === 'PENDING';
  return (
    <ChoiceButton
      selected={isSelected}
      onClick={onClick}
      className={`min-w-28 shrink-0 space-y-1 rounded-xl border px-3 py-2 text-start ${isAvailable ? '' : 'opacity-60'}`}
    >
      <span className="flex justify-between gap-3 text-12">
        <span>
          {productType && t(PRODUCT_TYPE_LABELS[productType])}
          {lockPeriod ? ` · ${lockPeriod}${t('assets_unitDay')}` : ''}
        </span>
        {status !== 'SUBSCRIBING' && <span>{productStatusText(status)}</span>}
      </span>
      <bdi className="block font-bold text-16 tabular-nums">{formatEarnRate(annualRate)}</bdi>
    </ChoiceButton>
  );
}
