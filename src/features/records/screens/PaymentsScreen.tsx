import { Funnel } from 'lucide-react';
import type { PaymentDirection } from '@/data/networks';
import { useDateRangeFilter } from '@/data/paging';
import {
  defaultPaymentFilter,
  PAYMENT_CHANNELS,
  type PaymentChannel,
  paymentsPageArguments,
} from '@/data/records/payments';
import { type ScreenProps, updateTopPage } from '@/navigation';
import { useText } from '@/texts';
import { DropdownTitleButton } from '@/ui-kit/DropdownTitleButton/DropdownTitleButton';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { NavigationBarAction } from '@/ui-kit/NavigationBar/NavigationBarAction';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { chooseRecordFilter } from '@/views/records';
import { PaymentList } from '../list/PaymentList';

const DIRECTIONS: readonly PaymentDirection[] = ['deposit', 'withdraw'];

const TITLES = {
  deposit: 'assets_dwRecordsDepositTitle',
  withdraw: 'assets_dwRecordsWithdrawTitle',
};
const ON_CHAIN_LABELS = {
  deposit: 'assets_dwRecordsDepositOnChain',
  withdraw: 'assets_dwRecordsWithdrawOnChain',
};

/** Lists deposits or withdrawals: on chain in one tab, between users in the other. */
export function PaymentsScreen({ type: direction, initialIndex }: ScreenProps<'/dwRecordsScreen'>) {
  const t = useText();
  const channel = PAYMENT_CHANNELS[initialIndex] ?? 'chain';
  /** Writes the selection into the page's URL, so that it survives a reload. */
  const select = (type: PaymentDirection, next: PaymentChannel) =>
    updateTopPage('/dwRecordsScreen', paymentsPageArguments(type, next));
  const [filter, setFilter] = useDateRangeFilter(defaultPaymentFilter);

  async function changeDirection() {
    const options = DIRECTIONS.map((option) => t(TITLES[option]));
    const title = t('assets_transactionMainTitle');
    const index = await chooseOption({ title, options, selected: DIRECTIONS.indexOf(direction) });
    const next = index === undefined ? undefined : DIRECTIONS[index];
    if (next) select(next, channel);
  }
  async function changeFilter() {
    const newFilter = await chooseRecordFilter({
      currentFilter: { ...filter, kind: '' },
      coinsOf: 'spot',
      defaultFilter: defaultPaymentFilter(),
    });
    if (newFilter) setFilter({ coin: newFilter.coin, start: newFilter.start, end: newFilter.end });
  }

  return (
    <PageFrame
      bar={
        <NavigationBar
          title={<DropdownTitleButton title={t(TITLES[direction])} onClick={changeDirection} />}
          trailing={
            <NavigationBarAction icon={Funnel} label={t('assets_select')} onClick={changeFilter} />
          }
        />
      }
      padding="none"
      scroll={false}
    >
      <Tabs
        tabs={[
          { value: 'chain', label: t(ON_CHAIN_LABELS[direction]) },
          { value: 'internal', label: t('assets_dwRecordsInner') },
        ]}
        value={channel}
        onChange={(next) => select(direction, next)}
      >
        <TabBar fill size="small" />
        <TabPages<PaymentChannel>>
          {(tabChannel) => (
            <PaymentList key={direction} request={{ ...filter, direction, channel: tabChannel }} />
          )}
        </TabPages>
      </Tabs>
    </PageFrame>
  );
}
