import type { FuturesAccount } from '@/data/assets/accounts';
import { useCoin } from '@/data/markets';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import { type NullableDecimal, whenKnown } from '@/lib/futures';
import { formatDecimal } from '@/lib/numbers';
import { push } from '@/navigation';
import { l10nTranslate, useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { DottedUnderlineText } from '@/ui-kit/DottedUnderlineText/DottedUnderlineText';
import { LabelledValueGrid } from '@/ui-kit/LabelledValue/LabelledValueGrid';
import { showTip } from '@/ui-kit/TipSheet/showTip';
import { signedValueColour } from '@/ui-kit/theme/priceColours';
import { NONE } from '../labels/contractFormatters';
import { choosePriceBasis } from '../positions/choosePriceBasis';

const DECIMALS = 2;
const ZERO = new Decimal(0);

const explain = (title: string, text: string) => () =>
  showTip({
    title: l10nTranslate(title),
    message: l10nTranslate(text),
    confirmText: l10nTranslate('trade_iKnow'),
  });

/** The exchange leaves out amounts that are zero. */
const parseAmount = (amount: string | null): NullableDecimal =>
  tryParseDecimal(amount ?? '0') ?? null;

/** Returns the wallet balance plus unrealised profit and trial funds that aren't booked yet. */
const coinEquity = (account: FuturesAccount): NullableDecimal =>
  whenKnown(
    { wallet: parseAmount(account.walletBalance), profit: parseAmount(account.unRealizedAmount) },
    ({ wallet, profit }) =>
      wallet.plus(profit).plus(tryParseDecimal(account.superTrialUnbookedAmount) ?? ZERO),
  );

const amountText = (value: NullableDecimal) =>
  value ? formatDecimal(value, DECIMALS, { trimZeros: !value.isZero() }) : NONE;

/**
 * Figures of one margin coin in the futures account. A tap on an underlined label explains the
 * figure.
 */
export function FuturesCoinAccount({ account }: { readonly account: FuturesAccount }) {
  const t = useText();
  const marginCoin = account.symbol;
  const coin = useCoin(marginCoin);
  const profit = parseAmount(account.unRealizedAmount);
  const available = account.walletBalanceForDisplay ?? account.canUseAmount;
  const underlinedLabel = (text: string, onClick: () => unknown) => (
    <DottedUnderlineText onClick={onClick}>{t(text)}</DottedUnderlineText>
  );
  return (
    <section aria-label={marginCoin} className="space-y-3 py-4">
      <div className="flex items-center gap-2">
        <CoinIcon coin={marginCoin} source={coin?.icon} size={20} />
        <h3 className="font-semibold text-14">{marginCoin}</h3>
        <Button
          kind="tonal"
          size="extraSmall"
          fit="loose"
          label={t('trade_transfer')}
          onClick={() =>
            push('/dwTransferScreen', {
              fromAccount: 'spot',
              toAccount: 'futures',
              coin: marginCoin,
            })
          }
          className="ms-auto"
        />
      </div>
      <LabelledValueGrid
        figures={[
          {
            id: 'equity',
            label: underlinedLabel(
              'trade_coinEquity',
              explain('trade_coinEquity', 'trade_coinEquityDesc'),
            ),
            value: amountText(coinEquity(account)),
          },
          {
            id: 'profit',
            label: underlinedLabel('trade_unPnl', choosePriceBasis),
            value: amountText(profit),
            valueClassName: signedValueColour(amountText(profit), 'text-primary'),
          },
          {
            id: 'wallet',
            label: underlinedLabel(
              'trade_walletBalance',
              explain('trade_walletBalance', 'trade_coinBalanceDesc'),
            ),
            value: amountText(parseAmount(account.walletBalance)),
          },
          { label: t('trade_available'), value: amountText(parseAmount(available)) },
          {
            id: 'occupied',
            label: underlinedLabel(
              'trade_occupiedAmount',
              explain('trade_occupiedAmount', 'trade_assetDetailsFrozenFutureContent'),
            ),
            value: amountText(parseAmount(account.occupiedAmount)),
          },
        ]}
      />
    </section>
  );
}
