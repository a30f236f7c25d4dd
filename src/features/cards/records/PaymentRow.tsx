import { useAmountMask } from '@/data/assets/display';
import { formatDate } from '@/lib/dates';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import type { CardPayment } from './payments';
import { isIncoming, paymentAmountText, paymentTypeText } from './recordTexts';

export function PaymentRow({ payment }: { readonly payment: CardPayment }) {
  const t = useText();
  const maskAmount = useAmountMask();
  const { merchantName, statusStr, createTime } = payment;
  return (
    <PressableSurface
      onClick={() => push('/zIzavConsumeRecordDetailsScreen', { record: payment })}
      className="block w-full space-y-1.5 border-b px-4 py-3.5 text-start"
    >
      <span className="flex items-baseline gap-3 font-medium text-14">
        <bdi className="wrap-anywhere line-clamp-2 min-w-0 flex-[6]">{merchantName || '--'}</bdi>
        <span
          className={`flex min-w-0 flex-[4] justify-end tabular-nums ${isIncoming(payment) ? '' : 'text-danger'}`}
        >
          <ShrinkText>
            <bdi>{maskAmount(paymentAmountText(payment))}</bdi>
          </ShrinkText>
        </span>
      </span>
      <span className="flex flex-wrap justify-between gap-x-3 text-12 text-secondary">
        <span>{[paymentTypeText(payment, t), statusStr].filter(Boolean).join(' | ')}</span>
        <span dir="ltr" className="tabular-nums">
          {formatDate(createTime)}
        </span>
      </span>
    </PressableSurface>
  );
}
