/*
 * Card that advertises one earn product with its rate, its status and a button to subscribe. The
 * product comes in complete, so the card loads nothing and keeps no state. Tapping the button
 * opens the subscription screen with only the ID of the product.
 */
import { coinLabel } from '@/data/assets/display';
import type { EarnProduct } from '@/data/earn';
import { push } from '@/navigation';
import { serverNowMs } from '@/net/http';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Card } from '@/ui-kit/Card/Card';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { Countdown } from '@/ui-kit/Countdown/Countdown';
import { formatEarnRate } from './formatEarnRate';
import { ProductLabel } from './ProductLabel';
import { productStatusText } from './productStatusText';

/**
 * The status line depends on two fields: its text needs a start time, and the countdown needs the
 * status PENDING. A product with the status SUBSCRIBING and a start time therefore shows the text
 * alone. The countdown gets the server clock as a function, not as a fixed time, so it can read
 * the time again while it runs.
 */
export function HotProductCard({ product }: { readonly product: EarnProduct }) {
  const t = useText();
  // `coin` also goes into the accessible name of the button, because its visible label is the same
  // on every card.
  const { id, coin, icon, productName, label, annualRate, status, startTime } = product;
  return (
    <Card className="flex items-start gap-3 p-3">
      <CoinIcon coin={coin} source={icon} size={32} />
      <div className="min-w-0 flex-1 space-y-2">
        <div className="flex items-center gap-1.5">
          <h3 className="wrap-anywhere min-w-0 font-bold text-14">{productName}</h3>
          <ProductLabel source={label} />
          <bdi className="ms-auto ps-2 font-bold text-16 text-rise tabular-nums">
            {formatEarnRate(annualRate)}
          </bdi>
        </div>
        <div className="flex items-center justify-between gap-3">
          <span className="text-12 text-secondary">
            {startTime !== null && productStatusText(status)}
            {status === 'PENDING' && (
              <Countdown
                until={startTime}
                now={serverNowMs}
                minDayDigits={1}
                className="ms-2 text-primary"
              />
            )}
          </span>
          <Button
            kind="tonal"
            size="extraSmall"
            fit="loose"
            label={t('assets_subscribeNow')}
            aria-label={`${t('assets_subscribeNow')} ${coinLabel(coin)}`}
            onClick={() => push('/earnSubscribeScreen', { productId: id })}
          />
        </div>
      </div>
    </Card>
  );
}
