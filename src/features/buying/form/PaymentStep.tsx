/*
 * Renders the fields for amount, payment method and coin, and reports changes through the form's
 * choose function without keeping state of its own. The two selection fields open a searchable
 * list via chooseItem, which hands back the chosen item. Once payment method and coin are both
 * set, the form loads the limits for that pair, and useAmountTexts turns them into the placeholder
 * and the note or error of the amount field. If loading the limits fails, a retry appears below
 * the fields.
 */
import { Banknote, Info } from 'lucide-react';
import type { ReactNode } from 'react';
import { moneyDecimals, moneyText } from '@/lib/buying';
import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { Icon } from '@/ui-kit/Icon';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { FailedState } from '@/ui-kit/LoadState/LoadState';
import { chooseFromSearch } from '@/ui-kit/SearchSheet/chooseFromSearch';
import { SelectField } from '@/ui-kit/SelectField/SelectField';
import { showTip } from '@/ui-kit/TipSheet/showTip';
import type { BuyCryptoFiatCurrency, BuyCryptoReceiveCoin } from '../queries';
import type { BuyingForm } from './useBuyingForm';

/**
 * The code stands in for an empty name, hence || and not ??: currency USD with name '' and code
 * '1' gives "USD · 1".
 */
const paymentText = ({ currency, pay_way_name, pay_way_code }: BuyCryptoFiatCurrency) =>
  `${currency} · ${pay_way_name || pay_way_code}`;

const coinText = ({ crypto, network }: BuyCryptoReceiveCoin) =>
  network ? `${crypto} (${network})` : crypto;

/**
 * Lets the user choose an item from a list. Returns undefined if they close it without a choice.
 */
async function chooseItem<Item>(
  title: string,
  items: readonly Item[],
  selected: Item | null,
  displayOf: (item: Item) => { readonly label: string; readonly leading?: ReactNode },
): Promise<Item | undefined> {
  // The current choice is marked by its label, so displayOf must give the same label for the same
  // item each time. The key is the index, which stays unique even if two items share a label.
  const selection = await chooseFromSearch({
    title,
    items: items.map((item, index) => {
      // The item travels inside its entry, so the caller gets an item and needn't look it up by
      // label. This matters because withChoice and withQuote compare payment and coin by identity.
      const display = displayOf(item);
      return { code: display.label, key: String(index), item, ...display };
    }),
    selected: selected ? displayOf(selected).label : undefined,
  });
  return selection?.item;
}

/** Second step: amount, payment method and coin. */
export function PaymentStep({ form }: { readonly form: BuyingForm }) {
  const t = useText();
  const { amount, payment, coin, currencies, coins, choose } = form;
  const choosePayment = async () => {
    const selection = await chooseItem(t('buying_choosePayWay'), currencies, payment, (method) => ({
      label: paymentText(method),
    }));
    // Closing the list gives undefined. Passing that on would overwrite the payment method already
    // chosen.
    if (selection) choose({ payment: selection });
  };
  const chooseCoin = async () => {
    const selection = await chooseItem(t('assets_coinSelectorTitle'), coins, coin, (option) => ({
      label: coinText(option),
      leading: <CoinIcon coin={option.crypto} source={option.icon} size={20} />,
    }));
    if (selection) choose({ coin: selection });
  };
  const explain = () =>
    showTip({
      title: t('assets_paymentDetailAlertTitle'),
      message: t('assets_paymentDetailAlertContent'),
    });
  // The amount texts come from a hook called within the JSX, so this element must be built on each
  // render: don't put an early return or a condition before it.
  return (
    <div className="space-y-3">
      <AmountField
        label={t('assets_payment')}
        actions={
          <IconButton
            icon={Info}
            size="small"
            label={t('assets_paymentDetailAlertTitle')}
            onClick={explain}
            className="-me-1 text-tertiary"
          />
        }
        value={amount}
        onChange={(next) => choose({ amount: next })}
        decimals={moneyDecimals(payment?.currency ?? '')}
        unit={payment?.currency}
        {...useAmountTexts(form)}
      />
      <SelectField
        label={t('buying_payWay')}
        leading={<Icon icon={Banknote} size={20} className="text-secondary" />}
        value={payment ? paymentText(payment) : ''}
        placeholder={t('assets_pleaseSelect')}
        onOpen={choosePayment}
      />
      <SelectField
        label={t('assets_obtained')}
        leading={coin && <CoinIcon coin={coin.crypto} source={coin.icon} size={22} />}
        value={coin ? coinText(coin) : ''}
        placeholder={t('assets_pleaseSelect')}
        onOpen={chooseCoin}
      />
      {form.limits.hasFailed && (
        <FailedState
          compact
          message={form.limits.reason || t('buying_limitsUnknown')}
          onRetry={form.limits.refetch}
        />
      )}
    </div>
  );
}

/** Returns the texts of the amount field: the limits, or why the user can't continue. */
function useAmountTexts({
  limits: { range, isLoading, canBuy },
  payment,
  amountProblem,
}: BuyingForm) {
  const t = useText();
  const currency = payment?.currency ?? '';
  const placeholder = t('buying_enterAmount');
  // Must come before the range check: range is null in this case too, and the user would get no
  // explanation.
  if (!canBuy) return { placeholder, error: t('buying_notBought') };
  // Without a range and without loading there is no note: either payment method or coin is still
  // open, or loading has failed and the retry below the fields says so.
  if (!range) return { placeholder, note: isLoading ? t('buying_limitsLoading') : undefined };
  const rangeText = t('buying_range', {
    least: moneyText(range.min),
    most: moneyText(range.max),
  });
  const limitsText = t('assets_transactionLimit', { range: `${rangeText} ${currency}` });
  if (amountProblem === 'decimals')
    return { placeholder: rangeText, error: t('buying_decimals', { currency }) };
  // The same limits text serves as a hint or as the error, depending on the key. With a range of
  // 10 to 500, an amount the form reports as out of range turns the hint into the error.
  return { placeholder: rangeText, [amountProblem ? 'error' : 'note']: limitsText };
}
