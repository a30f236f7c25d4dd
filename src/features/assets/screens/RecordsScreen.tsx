import { Activity, Suspense, use, useState } from 'react';
import { checkFuturesAccountOpen, ScreenErrorBoundary, type ScreenProps } from '@/navigation';
import { useBackHandler } from '@/ui-kit/overlays/useBackHandler';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PageSkeleton } from '@/ui-kit/Skeleton/PageSkeleton';
import {
  forgetRecordPage,
  loadRecordPage,
  RECORD_KINDS,
  RecordHostContext,
  type RecordKind,
  type RecordPageProps,
} from '@/views/records';
import { RecordSelector } from '../records/RecordSelector';
import { useRecordChoices } from '../records/recordChoices';

interface RecordsScreenProps {
  readonly kind: RecordKind;
  /** Parameters for the first page only. */
  readonly opensOn?: RecordPageProps;
}

/**
 * Pages for all kinds of records. Their common title switches between them, and each page keeps its
 * state.
 */
function RecordsScreen({ kind: first, opensOn }: RecordsScreenProps) {
  const choices = useRecordChoices();
  const [wanted, setWanted] = useState(first);
  const [opened, setOpened] = useState<readonly RecordKind[]>([]);
  const [isOpen, setOpen] = useState(false);
  const toggle = () => setOpen(!isOpen);
  useBackHandler(isOpen, toggle);

  const usual = RECORD_KINDS[wanted].group === 'orders' ? 'spotOrders' : 'spotTransactions';
  const shown = choices.includes(wanted) ? wanted : usual;
  if (!opened.includes(shown)) setOpened([...opened, shown]);

  const select = (kind: RecordKind) => {
    if (kind === 'futuresOrders' && !checkFuturesAccountOpen()) return;
    setWanted(kind);
    setOpen(false);
  };
  const panel = <RecordSelector current={shown} choices={choices} onSelect={select} />;
  return opened.map((kind) => (
    <Activity key={kind} mode={kind === shown ? 'visible' : 'hidden'}>
      <RecordHostContext value={{ kind, isOpen: isOpen && kind === shown, toggle, panel }}>
        <ScreenErrorBoundary onFailure={() => forgetRecordPage(kind)}>
          <Suspense
            fallback={
              <PageFrame padding="none">
                <PageSkeleton />
              </PageFrame>
            }
          >
            <RecordPage kind={kind} {...(kind === first && opensOn)} />
          </Suspense>
        </ScreenErrorBoundary>
      </RecordHostContext>
    </Activity>
  ));
}

function RecordPage({ kind, ...opensOn }: RecordPageProps & { readonly kind: RecordKind }) {
  const Page = use(loadRecordPage(kind));
  return <Page {...opensOn} />;
}

export const TransactionsScreen = ({ type, coin }: ScreenProps<'/assetsTransaction'>) => (
  <RecordsScreen kind={`${type}Transactions`} opensOn={{ first: coin }} />
);

export const SpotOrdersScreen = ({ tab }: ScreenProps<'/spotOrderScreen'>) => (
  <RecordsScreen kind="spotOrders" opensOn={{ first: tab }} />
);

export const FuturesOrdersScreen = ({ tab, orders }: ScreenProps<'/futures/history'>) => (
  <RecordsScreen kind="futuresOrders" opensOn={{ first: tab, listed: orders ?? undefined }} />
);

export const C2cOrdersScreen = () => <RecordsScreen kind="c2cOrders" />;
