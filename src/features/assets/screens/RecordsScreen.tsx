/*
 * Hosts the record pages behind one shared selector. A page is loaded when its kind is first
 * displayed and then stays mounted inside an `Activity`, hidden while another kind is displayed,
 * which preserves its state. The selector panel and its toggle reach the pages through
 * `RecordHostContext`, since each page draws its own frame. The exported screens merely translate
 * route parameters into an initial kind and initial props.
 */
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
import { useRecordChoices } from '../records/useRecordChoices';

interface RecordsScreenProps {
  readonly kind: RecordKind;
  /** Props for the page of this `kind`. Other pages that the user opens don't receive them. */
  readonly initialPageProps?: RecordPageProps;
}

/**
 * Pages for all kinds of records. Their common title switches between them, and each page keeps its
 * state.
 */
function RecordsScreen({ kind: initialKind, initialPageProps }: RecordsScreenProps) {
  const choices = useRecordChoices();
  // Takes the initial kind on the first render only. Later changes come from the selector.
  const [selectedKind, setSelectedKind] = useState(initialKind);
  // Grows and never shrinks while the screen is mounted. Removing a kind would unmount its page
  // and lose its state.
  const [openedKinds, setOpenedKinds] = useState<readonly RecordKind[]>([]);
  const [isSelectorOpen, setSelectorOpen] = useState(false);
  const toggle = () => setSelectorOpen(!isSelectorOpen);
  // While the selector is open, going back closes it instead of leaving the screen.
  useBackHandler(isSelectorOpen, toggle);

  // Replacement for a kind that isn't among the choices: spot orders for the orders group, spot
  // transactions for any other. `selectedKind` itself is kept, so its page appears if the choices
  // come to include it.
  const defaultKind =
    RECORD_KINDS[selectedKind].group === 'orders' ? 'spotOrders' : 'spotTransactions';
  const displayedKind = choices.includes(selectedKind) ? selectedKind : defaultKind;
  // Sets state during rendering, so React renders again before it shows a list without the
  // displayed page. The condition is essential: without it, this would loop endlessly.
  if (!openedKinds.includes(displayedKind)) setOpenedKinds([...openedKinds, displayedKind]);

  const select = (kind: RecordKind) => {
    // If the check fails, the selection doesn't change and the selector stays open.
    if (kind === 'futuresOrders' && !checkFuturesAccountOpen()) return;
    setSelectedKind(kind);
    setSelectorOpen(false);
  };
  const panel = <RecordSelector current={displayedKind} choices={choices} onSelect={select} />;
  return openedKinds.map((kind) => (
    <Activity key={kind} mode={kind === displayedKind ? 'visible' : 'hidden'}>
      <RecordHostContext
        value={{
          kind,
          isPanelOpen: isSelectorOpen && kind === displayedKind,
          togglePanel: toggle,
          panel,
        }}
      >
        <ScreenErrorBoundary onFailure={() => forgetRecordPage(kind)}>
          <Suspense
            fallback={
              <PageFrame padding="none">
                <PageSkeleton />
              </PageFrame>
            }
          >
            <RecordPage kind={kind} {...(kind === initialKind && initialPageProps)} />
          </Suspense>
        </ScreenErrorBoundary>
      </RecordHostContext>
    </Activity>
  ));
}

function RecordPage({ kind, ...pageProps }: RecordPageProps & { readonly kind: RecordKind }) {
  // Suspends until the page's code has loaded. This relies on getting the same promise again for
  // the same kind, since a new one on each render would suspend again and again.
  const Page = use(loadRecordPage(kind));
  return <Page {...pageProps} />;
}

/**
 * The kind is composed from the route's type: "spot" becomes "spotTransactions". A new type
 * therefore needs a matching record kind.
 */
export const TransactionsScreen = ({ type, coin }: ScreenProps<'/assetsTransaction'>) => (
  <RecordsScreen kind={`${type}Transactions`} initialPageProps={{ initialTabOrCoin: coin }} />
);

export const SpotOrdersScreen = ({ tab }: ScreenProps<'/spotOrderScreen'>) => (
  <RecordsScreen kind="spotOrders" initialPageProps={{ initialTabOrCoin: tab }} />
);

/**
 * `orders` can be null in the route, but the page's prop accepts undefined for "not given".
 */
export const FuturesOrdersScreen = ({ tab, orders }: ScreenProps<'/futures/history'>) => (
  <RecordsScreen
    kind="futuresOrders"
    initialPageProps={{ initialTabOrCoin: tab, initialOrderKind: orders ?? undefined }}
  />
);

export const C2cOrdersScreen = () => <RecordsScreen kind="c2cOrders" />;
