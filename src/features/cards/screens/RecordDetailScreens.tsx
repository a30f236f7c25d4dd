/*
 * Shows a single payment or top-up in full. Both screens get the whole record as a page argument,
 * turn its fields into texts and hand the type and the main amount to `RecordPage`, which draws
 * the common header. Amounts stay unmasked until they are displayed, so a new row with an amount
 * has to apply `maskAmount` as well.
 */
import { ReceiptText } from 'lucide-react';
import type { ReactNode } from 'react';
import { useAmountMask } from '@/data/assets/display';
import { formatDate } from '@/lib/dates';
import type { ScreenProps } from '@/navigation';
import { useText } from '@/texts';
import { Divider } from '@/ui-kit/Divider/Divider';
import { Icon } from '@/ui-kit/Icon';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import type { CardPayment } from '../records/payments';
import {
  isIncoming,
  moneyText,
  paymentAmountText,
  paymentTypeText,
  topUpTypeText,
} from '../records/recordTexts';
import { TopUpStateLabel } from '../records/TopUpStateLabel';
import type { CardTopUp } from '../records/topUps';

/**
 * Declaration merging adds these entries to the interface that other screens extend too. A name
 * must therefore not be declared elsewhere with a different type.
 */
declare module '@/navigation/routes/PassedObjects' {
  interface PassedObjects {
    cardPayment: CardPayment;
    cardTopUp: CardTopUp;
  }
}

interface RecordPageProps {
  readonly type: string;
  /**
   * Unmasked text, because `RecordPage` applies the mask itself.
   */
  readonly amount: string;
  /**
   * A class such as `text-rise`. It defaults to an empty string, so that the word "undefined"
   * doesn't end up in the class name.
   */
  readonly amountColour?: string;
  readonly children: ReactNode;
}

function RecordPage({ type, amount, amountColour = '', children }: RecordPageProps) {
  const t = useText();
  const maskAmount = useAmountMask();
  // `<bdi>` isolates the amount from the direction of the text around it, so that its sign, number
  // and currency keep their order in right-to-left languages.
  return (
    <PageFrame bar={<NavigationBar title={t('assets_recordsDetailsTitle')} />}>
      <header className="flex flex-col items-center gap-3 pt-6 pb-8">
        <Icon icon={ReceiptText} size={52} className="text-accent" />
        <p className="text-14 text-secondary">{type}</p>
        <ShrinkText className={`max-w-full font-bold text-28 tabular-nums ${amountColour}`}>
          <bdi>{maskAmount(amount)}</bdi>
        </ShrinkText>
      </header>
      <div className="space-y-4 pb-6">{children}</div>
    </PageFrame>
  );
}

/** Details of a payment, refund or fee. */
export function PaymentRecordScreen({ record }: ScreenProps<'/zIzavConsumeRecordDetailsScreen'>) {
  const t = useText();
  const maskAmount = useAmountMask();
  const type = paymentTypeText(record, t);
  // Used in the header, where `RecordPage` masks it, and in the price row, where `money` does. It
  // has to stay unmasked here.
  const amount = paymentAmountText(record);
  // For values that aren't amounts. They are shown without a mask and may wrap, which suits long
  // order numbers and descriptions. `label` is a text key, not a finished text.
  const text = (label: string, value: string) => (
    <LabelledValue wraps label={t(label)} value={value} />
  );
  // For amounts that are already formatted. The mask is applied to the whole text, including the
  // currency.
  const money = (label: string, value: string) => (
    <LabelledValue label={t(label)} value={maskAmount(value)} />
  );
  // A record that isn't incoming gets `text-fall`, so there is no neutral colour for payments. The
  // authorized amount, the two fees and the settled amount each come with a currency field of
  // their own, so these pairs must not be mixed.
  return (
    <RecordPage
      type={type}
      amount={amount}
      amountColour={isIncoming(record) ? 'text-rise' : 'text-fall'}
    >
      {text('assets_recordsDetailsOrderNo', record.tradeNo)}
      {text('assets_recordsDetailsMerchantName', record.merchantName)}
      {money('assets_recordsDetailsConsumePrice', amount)}
      {text('assets_recordsDetailsConsumeDate', formatDate(record.createTime))}
      <Divider />
      {money(
        'assets_recordsDetailsAuthPrice',
        moneyText(record.authorizedAmount, record.authorizedCurrency),
      )}
      {money('assets_recordsDetailsAuthFee', moneyText(record.fee, record.feeCurrency))}
      {money(
        'assets_recordsDetailsCrossFee',
        moneyText(record.crossBoardFee, record.crossBoardFeeCurrency),
      )}
      {money(
        'assets_recordsDetailsSettlePrice',
        moneyText(record.settleAmount, record.settleCurrency),
      )}
      <Divider />
      {text('assets_recordsDetailsType', type)}
      {text('assets_recordsDetailsStatus', record.statusStr)}
      {text('assets_recordsDetailsDescription', record.description)}
    </RecordPage>
  );
}

/** Details of a top-up, or of the card's opening fee. */
export function TopUpRecordScreen({ record }: ScreenProps<'/zIzavRechargeRecordDetailsScreen'>) {
  const t = useText();
  const maskAmount = useAmountMask();
  // The amount and the fee share one coin here, unlike the amounts of a payment.
  const { rechargeAmount, fee, paymentCoinSymbol: coin, rechargeTime } = record;
  const amount = moneyText(rechargeAmount, coin);
  return (
    <RecordPage type={topUpTypeText(record, t)} amount={amount}>
      <LabelledValue
        label={t('assets_recordsDetailsStatus')}
        value={<TopUpStateLabel topUp={record} />}
      />
      <LabelledValue label={t('assets_recordsDetailsPrice')} value={maskAmount(amount)} />
      <LabelledValue label={t('assets_rechargeOnlyFee')} value={maskAmount(moneyText(fee, coin))} />
      <LabelledValue label={t('assets_recordsDetailsDate')} value={formatDate(rechargeTime)} />
    </RecordPage>
  );
}
