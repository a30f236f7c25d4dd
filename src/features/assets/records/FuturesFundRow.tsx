import { useAmountText } from '@/data/assets/display';
import { type FuturesFund, fundSceneName } from '@/data/futures/records';
import { formatMilliseconds } from '@/lib/dates';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { FundLine, fundAmountText } from '@/views/futures';

interface FuturesFundRowProps {
  readonly fund: FuturesFund;
  /** Stands in where the exchange names no coin. */
  readonly filterCoin: string;
}

/** A movement of the futures account; a tap shows it by itself. */
export function FuturesFundRow({ fund, filterCoin }: FuturesFundRowProps) {
  const t = useText();
  const hide = useAmountText();
  const time = formatMilliseconds(fund.timeMillis);
  const open = () => {
    const coin = fund.symbol || filterCoin;
    push('/assetsTransactionDetail', {
      details: {
        status: 'completed',
        statusText: t('assets_ordersTabCompleted'),
        amount: fundAmountText(fund),
        coin,
        rows: [
          { title: 'assets_coin', value: coin, isCoin: true },
          { title: 'assets_time', value: time },
          { title: 'assets_type', value: fundSceneName(fund.typeCode, fund.type, t) },
        ],
      },
    });
  };
  return (
    <PressableSurface onClick={open} className="block w-full border-b px-4 py-3.5 text-start">
      <FundLine fund={fund} usualCoin={filterCoin} time={time} hide={hide} />
    </PressableSurface>
  );
}
