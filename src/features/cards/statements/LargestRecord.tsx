import { useAmountMask } from '@/data/assets/display';
import { formatDate } from '@/lib/dates';
import { useText } from '@/texts';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import type { CardPayment } from '../records/payments';
import { moneyText, paymentAmountText } from '../records/recordTexts';
import type { CardTopUp } from '../records/topUps';

type StatementRecord =
  | { readonly kind: 'payments'; readonly payment: CardPayment }
  | { readonly kind: 'topUps'; readonly topUp: CardTopUp };

interface LargestRecordProps {
  /** Rank, starting at 1. The first three are highlighted. */
  readonly rank: number;
  readonly record: StatementRecord;
}

const MEDALS = ['bg-part-4 text-black', 'bg-n400 text-white', 'bg-part-5 text-black'];

export function LargestRecord({ rank, record }: LargestRecordProps) {
  const t = useText();
  const maskAmount = useAmountMask();
  const { title, time, amount } =
    record.kind === 'payments'
      ? {
          title: record.payment.merchantName || '--',
          time: record.payment.createTime,
          amount: paymentAmountText(record.payment),
        }
      : {
          title: t('assets_statementTopUpTitle'),
          time: record.topUp.rechargeTime,
          amount: moneyText(record.topUp.rechargeAmount, record.topUp.paymentCoinSymbol, '+'),
        };
  return (
    <li className="flex items-center gap-3 border-b py-3">
      <span
        className={`grid size-5 shrink-0 place-items-center rounded-full font-bold text-11 ${MEDALS[rank - 1] ?? 'text-secondary'}`}
      >
        {rank}
      </span>
      <span className="min-w-0 flex-1">
        <bdi className="block truncate font-medium text-14">{title}</bdi>
        <span dir="ltr" className="text-12 text-secondary tabular-nums">
          {formatDate(time, 'MM-dd HH:mm')}
        </span>
      </span>
      <span className="flex min-w-0 max-w-1/2 justify-end font-bold text-14 tabular-nums">
        <ShrinkText>
          <bdi>{maskAmount(amount)}</bdi>
        </ShrinkText>
      </span>
    </li>
  );
}
