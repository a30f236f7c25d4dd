import { type ReactNode, useState } from 'react';
import { isCardActionAvailable, type UserCard } from '@/data/cards';
import { type PagedList, useLivePagedList } from '@/data/paging';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { EndArrow } from '@/ui-kit/Icon';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { TabRow } from '@/ui-kit/Tabs/TabRow';
import { TransactionSkeleton } from '@/views/records';
import { defaultCardFilter } from './filter';
import { PaymentRow } from './PaymentRow';
import { cardPaymentsQuery } from './payments';
import { TopUpRow } from './TopUpRow';
import { cardTopUpsQuery, topUpsAndOpeningFeeQuery } from './topUps';

type Tab = 'payments' | 'topUps';

/** Latest payments and top-ups of a card, with a link to all of them. */
export function RecentRecords({ card }: { readonly card: UserCard }) {
  const t = useText();
  const [tab, setTab] = useState<Tab>('payments');
  const { cardNo } = card;
  return (
    <section>
      <div className="flex items-center">
        <div className="min-w-0 flex-1">
          <TabRow
            tabs={[
              { value: 'payments', label: t('assets_managementTransactions') },
              { value: 'topUps', label: t('assets_managementRechargeRecords') },
            ]}
            value={tab}
            onChange={setTab}
          />
        </div>
        {hasRecords(card) && (
          <PressableSurface
            onClick={() =>
              push('/zIzavRecordListScreen', { cardNo, showRecharge: tab === 'topUps' })
            }
            className="flex min-h-11 items-center gap-1 px-4 text-12 text-secondary"
          >
            {t('assets_more')}
            <EndArrow />
          </PressableSurface>
        )}
      </div>
      {cardNo === '' ? (
        <EmptyState compact />
      ) : tab === 'payments' ? (
        <RecentPayments cardNo={cardNo} />
      ) : (
        <RecentTopUpsAndOpeningFee cardNo={cardNo} />
      )}
    </section>
  );
}

/** Returns whether the card can have records. Cards that are still being issued have none. */
const hasRecords = (card: UserCard) =>
  card.cardNo !== '' &&
  (isCardActionAvailable('statement', card) || isCardActionAvailable('delete', card));

const MAX_ROWS = 10;

interface LatestRecordsProps<Item> {
  readonly of: PagedList<Item>;
  readonly children: (item: Item) => ReactNode;
}

const LatestRecords = <Item,>({ of, children }: LatestRecordsProps<Item>) => (
  <LoadState of={of} compact loading={<TransactionSkeleton />}>
    {(items) => (
      <ul>
        {items.slice(0, MAX_ROWS).map((item) => (
          <li key={of.idOf(item)}>{children(item)}</li>
        ))}
      </ul>
    )}
  </LoadState>
);

interface CardNoProps {
  readonly cardNo: string;
}

function RecentPayments({ cardNo }: CardNoProps) {
  const payments = useLivePagedList(cardPaymentsQuery(cardNo, defaultCardFilter()));
  return (
    <LatestRecords of={payments}>{(payment) => <PaymentRow payment={payment} />}</LatestRecords>
  );
}

function RecentTopUpsAndOpeningFee({ cardNo }: CardNoProps) {
  const topUps = useLivePagedList(topUpsAndOpeningFeeQuery(cardNo, null));
  return (
    <LatestRecords of={topUps}>
      {(topUp) => <TopUpRow cardNo={cardNo} topUp={topUp} detail="type" />}
    </LatestRecords>
  );
}

/** Latest top-ups of a card, without its opening fee. */
export function RecentTopUps({ cardNo }: CardNoProps) {
  const topUps = useLivePagedList(cardTopUpsQuery(cardNo, null));
  return (
    <LatestRecords of={topUps}>
      {(topUp) => <TopUpRow cardNo={cardNo} topUp={topUp} detail="fee" />}
    </LatestRecords>
  );
}
