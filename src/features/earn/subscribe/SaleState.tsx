import { useQuery } from '@tanstack/react-query';
import { TriangleAlert } from 'lucide-react';
import { type EarnProductDetail, earnQueries } from '@/data/earn';
import { serverNowMs } from '@/net/http';
import { RichText, useText } from '@/texts';
import { Countdown } from '@/ui-kit/Countdown/Countdown';
import { Icon } from '@/ui-kit/Icon';
import { productStatusText } from '../products/productStatusText';

/** Shows whether the product is on sale, and a countdown to the start or end of the sale. */
export function SaleState({ product }: { readonly product: EarnProductDetail }) {
  const t = useText();
  const { data: products } = useQuery(earnQueries.products);
  const times = products?.find(({ id }) => id === product.productId);
  const { status } = product;
  const until = status === 'PENDING' ? times?.startTime : times?.endTime;
  const label = status === 'PENDING' ? 'assets_subscribeStartTime' : 'assets_subscribeEndTime';
  const isCounting = (status === 'PENDING' || status === 'SUBSCRIBING') && Boolean(until);
  return (
    <>
      {status !== 'SUBSCRIBING' && (
        <p className="flex items-center gap-2 rounded-xl bg-warning/12 p-3 text-12">
          <Icon icon={TriangleAlert} size={16} className="shrink-0 text-warning" />
          <span>
            <RichText
              of="assets_thisProductStatusTips"
              values={{
                status: <b className="font-medium text-warning">{productStatusText(status)}</b>,
              }}
            />
          </span>
        </p>
      )}
      {isCounting && (
        <p className="flex flex-wrap items-center justify-between gap-x-3 text-12 text-secondary">
          {t(label)}
          <Countdown until={until} now={serverNowMs} minDayDigits={1} className="text-primary" />
        </p>
      )}
    </>
  );
}
