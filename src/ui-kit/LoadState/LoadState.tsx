import { type ReactNode, use } from 'react';
import { useText } from '@/texts';
import { BarLoadingIndicator } from '../BarLoadingIndicator/BarLoadingIndicator';
import { EmptyState, IllustratedMessage } from '../EmptyState/EmptyState';
import { OnlineContext } from '../EmptyState/OnlineContext';
import { ReloadButton } from './ReloadButton';

/** `msg` is the message of the exchange for the user, if it has sent one. */
type Failure = Error & { readonly msg?: string };

/** Result of `useQuery`. */
interface QueryLike<Data> {
  readonly data: Data | undefined;
  readonly error: Failure | null;
  readonly refetch: () => unknown;
}

/** Result of `usePagedList`, or a store with the same fields. */
interface ListLike<Data> {
  readonly status: 'loading' | 'failed' | 'ready';
  readonly items: Data;
  readonly error?: Failure | null | undefined;
  readonly refresh: () => unknown;
}

type Loadable<Data> = QueryLike<Data> | ListLike<Data>;

interface LoadStateProps<Data> {
  of: Loadable<Data>;
  /** Renders the loaded data. It stays visible if a later refresh fails. */
  children: (data: Data) => ReactNode;
  /** Skeleton in the shape of the content. */
  loading?: ReactNode;
  /** `EmptyState` with a suitable text and button. */
  empty?: ReactNode;
  /** Defaults to whether the data is an empty array. */
  isEmpty?: (data: Data) => boolean;
  /** Whether to use less space, as in a card or a sheet. */
  compact?: boolean;
}

const isEmptyList = (data: unknown) => Array.isArray(data) && data.length === 0;

function readState<Data>(source: Loadable<Data>) {
  if ('refetch' in source) {
    const { data, error, refetch } = source;
    return { data, hasFailed: error !== null, message: error?.msg, retry: refetch };
  }
  const { status, items, error, refresh } = source;
  const hasItems = status === 'ready' || (Array.isArray(items) && items.length > 0);
  return {
    data: hasItems ? items : undefined,
    hasFailed: status === 'failed',
    message: error?.msg,
    retry: refresh,
  };
}

/**
 * Shows a skeleton while data is loading, then the content, or an empty state if there is none. If
 * loading fails, shows the reason and a retry button.
 *
 *     <LoadState of={useQuery(savedAddressesQuery())} loading={<RowListSkeleton />}>
 *       {(list) => list.map((address) => <AddressRow key={address.id} address={address} />)}
 *     </LoadState>
 */
export function LoadState<Data>({
  of: source,
  children: content,
  loading = <LoadingState />,
  isEmpty = isEmptyList,
  compact = false,
  empty = <EmptyState compact={compact} className={compact ? 'py-4' : 'py-16'} />,
}: LoadStateProps<Data>) {
  const { data, hasFailed, message, retry } = readState(source);
  if (data !== undefined) return isEmpty(data) ? empty : content(data);
  if (!hasFailed) return loading;
  return (
    <FailedState
      compact={compact}
      message={message}
      onRetry={retry}
      className={compact ? 'py-4' : 'py-16'}
    />
  );
}

interface FailedStateProps {
  /** Message of the exchange. Defaults to a general error message. */
  message?: string | undefined;
  onRetry: () => unknown;
  /** Whether to use less space, as in a card or a sheet. */
  compact?: boolean;
  /** For the space above and below. */
  className?: string;
}

/** Error message with a retry button, in place of content that couldn't be loaded. */
export function FailedState({ message, onRetry, compact, className }: FailedStateProps) {
  const t = useText();
  const online = use(OnlineContext);
  const text = online ? message || t('common_loadError') : t('common_noNetwork');
  return (
    <IllustratedMessage
      picture={online ? 'failed' : 'offline'}
      text={text}
      compact={compact}
      className={className}
      action={<ReloadButton onReload={onRetry} />}
    />
  );
}

/** Loading indicator for content of unknown shape. If the shape is known, use a skeleton. */
export function LoadingState({ className = 'py-12' }: { className?: string }) {
  const t = useText();
  return (
    <div
      role="status"
      aria-label={t('kit_loading')}
      className={`flex justify-center text-primary ${className}`}
    >
      <BarLoadingIndicator size={32} />
    </div>
  );
}
