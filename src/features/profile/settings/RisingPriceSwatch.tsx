import { ArrowUp } from 'lucide-react';
import { Icon } from '@/ui-kit/Icon';
import type { PriceStyle } from '@/ui-kit/theme';

/** Shows the colour of rising prices. */
export const RisingPriceSwatch = ({ priceStyle }: { readonly priceStyle: PriceStyle }) => (
  <span
    className={`inline-flex items-center gap-0.5 align-middle ${priceStyle === 'redUp' ? 'text-(--price-red)' : 'text-(--price-green)'}`}
  >
    <span className="size-3.5 rounded-xs bg-current" />
    <Icon icon={ArrowUp} size={16} />
  </span>
);
