/*
 * Lists what the user is about to buy: provider, amount, payment method, fee, unit price, coins
 * received and network. Amount, payment method and coin come from the user's choices, while fee,
 * price and quantity come from the quote. Nothing is calculated here; the figures are just
 * formatted and given their unit.
 */
import { coinsText, moneyText } from '@/lib/buying';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { Divider } from '@/ui-kit/Divider/Divider';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { TapTooltip } from '@/ui-kit/TapTooltip/TapTooltip';
import type { BuyingForm } from './useBuyingForm';

/** Last step: preview of the purchase. The final price is the one on the provider's page. */
export function QuoteCard({ form }: { readonly form: BuyingForm }) {
  const t = useText();
  const { service, amount, payment, coin, quote } = form;
  // The quote is null until withQuote stores it, and becomes null again when the user changes a
  // choice, steps back or has placed the order. The card then disappears by itself.
  if (!payment || !coin || !quote) return null;
  // Amount, fee and unit price are in this currency; the received quantity is in the coin.
  const { currency } = payment;
  return (
    <Card className="space-y-4 p-4">
      <LabelledValue label={t('assets_paymentDetailService')} value={service?.name} wraps />
      <LabelledValue
        label={
          <span className="flex items-center gap-1">
            {t('assets_paymentDetailAmount')}
            <TapTooltip message={t('assets_paymentDetailAmountTips')} />
          </span>
        }
        value={`${moneyText(amount)} ${currency}`}
      />
      <LabelledValue
        label={t('buying_payWay')}
        value={payment.pay_way_name || payment.pay_way_code}
        wraps
      />
      <LabelledValue
        label={t('assets_paymentDetailServiceCharge')}
        value={`${moneyText(quote.rampFee)} ${currency}`}
      />
      <LabelledValue
        label={t('assets_paymentDetailUnitPrice')}
        value={`1 ${coin.crypto} ≈ ${moneyText(quote.cryptoPrice)} ${currency}`}
      />
      <Divider />
      <LabelledValue
        size="large"
        label={t('assets_paymentDetailReceive')}
        value={`${coinsText(quote.cryptoQuantity)} ${coin.crypto}`}
      />
      <LabelledValue label={t('buying_network')} value={coin.network} wraps />
      <LabelledValue
        label={t('assets_paymentDetailArrivalTimeTitle')}
        value={t('assets_paymentDetailArrivalTimeContent')}
      />
    </Card>
  );
}
