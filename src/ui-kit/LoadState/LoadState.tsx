import { type ReactNode, use } from 'react';
import { useText } from '@/texts';
import { BarLoadingIndicator } from '../BarLoadingIndicator/BarLoadingIndicator';
import { EmptyState, StateView } from '../EmptyState/EmptyState';
import { OnlineContext } from '../EmptyState/OnlineContext';
import { ReloadButton } from './ReloadButton';

/** With a message for the user, when the exchange sent one. */
type Failure = Error & { readonly msg?: string };

/** The result of a query, as it is. */
interface QueryLike<Data> {
  readonly data: Data | undefined;
  readonly error: Failure | null;
  readonly refetch: () => unknown;
}

/** What `usePagedList` answers, and any store that counts itself as loaded or not. */
interface ListLike<Data> {
  readonly status: 'loading' | 'failed' | 'ready';
  readonly items: Data;
  readonly error?: Failure | null | undefined;
  readonly refresh: () => unknown;
}

type Loadable<Data> = QueryLike<Data> | ListLike<Data>;

interface LoadStateProps<Data> {
  of: Loadable<Data>;
  /** The content, once there is some. It stays when a later refresh fails. */
  children: (data: Data) => ReactNode;
  /** A skeleton in the shape of the content. */
  loading?: ReactNode;
  /** An `EmptyState` with the words and the way on that belong here. */
  empty?: ReactNode;
  /** Unless told otherwise, a list without items is. */
  isEmpty?: (data: Data) => boolean;
  /** For a small place, such as a card or a sheet. */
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
 * Whatever has to be loaded first: a skeleton, then the content; or that there is none; or why it
 * didn't come, and another try.
 *
 *     <LoadState of={useQuery(addresses)} loading={<RowListSkeleton />}>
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
  /** What the exchange said; without it, that loading has failed. */
  message?: string | undefined;
  onRetry: () => unknown;
  /** For a small place, such as a card or a sheet. */
  compact?: boolean;
  /** For the space above and below it. */
  className?: string;
}

/** Where content could not be loaded, and how to try again. */
export function FailedState({ message, onRetry, compact, className }: FailedStateProps) {
  const t = useText();
  const online = use(OnlineContext);
  const text = online ? message || t('common_loadError') : t('common_noNetwork');
  return (
    <StateView
      picture={online ? 'failed' : 'offline'}
      text={text}
      compact={compact}
      className={className}
      action={<ReloadButton onReload={onRetry} />}
    />
  );
}

/** Where content is on its way and its shape isn't known; where it is, a skeleton is calmer. */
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
