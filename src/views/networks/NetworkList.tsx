/*
 * Lists the networks on which a coin can be deposited or withdrawn, with the minimum amount of
 * each or the reason why it can't be used. The query keeps retrying, and `LoadState` gets its
 * latest failure together with a reload that starts at once. Once loaded, `groupNetworks` marks
 * each network with its problem and sorts by it. `NetworkList` turns that problem into a note and
 * a click handler, and `NetworkRow` disables the rows that have no handler.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useCoinLabel } from '@/data/assets/display';
import {
  type CoinNetwork,
  formatMinAmount,
  isNetworkOpen,
  isValidAddress,
  networksQuery,
  type PaymentDirection,
  splitNetworkName,
} from '@/data/networks';
import { retryUntilLoaded } from '@/net/http';
import { useText } from '@/texts';
import { ChoiceButton } from '@/ui-kit/ChoiceButton/ChoiceButton';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { Tag } from '@/ui-kit/Tag/Tag';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';

export interface NetworkListOptions {
  /** `coinName` of the coin. */
  readonly coin: string;
  readonly direction: PaymentDirection;
  /** `name` of the currently selected network. */
  readonly selected?: string | null | undefined;
  /** Only networks that match this address can be chosen. */
  readonly address?: string;
  /** Whether closed networks can be chosen, for example for an address that is saved for later. */
  readonly allowsClosed?: boolean;
}

/**
 * `onChoose` is separate from the options so that callers such as a sheet can take the options
 * alone and supply the handler themselves.
 */
interface NetworkListProps extends NetworkListOptions {
  onChoose: (network: CoinNetwork) => void;
}

/**
 * Text keys by payment direction. They are translated on render, so the table itself holds no
 * displayable text.
 */
const TEXTS = {
  deposit: {
    minAmountLabel: 'assets_minDepositAmount',
    closed: 'assets_dwNotDeposit',
    warning: 'assets_networkSelectionWarning',
  },
  withdraw: {
    minAmountLabel: 'assets_minWithdrawAmount',
    closed: 'assets_dwNotWithdraw',
    warning: 'assets_withdrawNetworkWarning',
  },
};

/**
 * Lists usable networks first, then those that don't match the address, then closed ones. Keeps the
 * exchange's order within each group.
 */
function groupNetworks(
  networks: readonly CoinNetwork[],
  { direction, address = '' }: NetworkListOptions,
) {
  const rows = networks.map((network) => {
    const isOpen = isNetworkOpen(network, direction);
    // Being closed is tested first, so a closed network is labelled as closed whatever the address
    // is.
    const problem = !isOpen ? 'closed' : isValidAddress(address, network) ? null : 'mismatch';
    return { network, problem } as const;
  });
  // One pass per group keeps the order within it: A usable, B closed, C mismatched, D usable
  // becomes A, D, C, B. A new kind of problem must be added to this array, or its networks would
  // vanish from the list.
  return [null, 'mismatch', 'closed'].flatMap((group) =>
    rows.filter(({ problem }) => problem === group),
  );
}

/**
 * An empty amount stays empty, so that the unit never stands alone.
 */
const withUnit = (minAmount: string, unit: string) => minAmount && `${minAmount} ${unit}`;

export function NetworkList({ onChoose, ...options }: NetworkListProps) {
  const t = useText();
  const { coin, direction, selected, allowsClosed = false } = options;
  const unit = useCoinLabel(coin);
  const texts = TEXTS[direction];
  const client = useQueryClient();
  // Kept in a variable because the reload below needs the same key to cancel the running fetch.
  const query = networksQuery(direction, coin);
  const { data, failureReason, refetch } = useQuery({ ...query, ...retryUntilLoaded });
  const networks = {
    data,
    // The query retries until it succeeds, so its `error` is never set.
    error: failureReason,
    async refetch() {
      // While there is no data, `refetch` would only join the fetch that is waiting for its next
      // retry. Cancelling that one first makes the new request start immediately.
      await client.cancelQueries({ queryKey: query.queryKey });
      return refetch();
    },
  };
  return (
    <div className="flex flex-col gap-3 pb-4">
      <TipsBar>{t(texts.warning)}</TipsBar>
      <div className="flex justify-between gap-4 px-3 text-12 text-secondary">
        <span>{t('assets_network')}</span>
        <span className="text-end">{t(texts.minAmountLabel)}</span>
      </div>
      <LoadState of={networks} loading={<RowListSkeleton />} compact>
        {(all) =>
          groupNetworks(all, options).map(({ network, problem }) => (
            <NetworkRow
              key={network.name ?? network.showName}
              network={network}
              isSelected={network.name === selected}
              note={
                problem ? (
                  <Tag>{t(problem === 'closed' ? texts.closed : 'assets_dwAddressNotMatch')}</Tag>
                ) : (
                  <bdi className="tabular-nums">
                    {withUnit(formatMinAmount(network, direction), unit)}
                  </bdi>
                )
              }
              onClick={
                problem === null || (problem === 'closed' && allowsClosed)
                  ? () => onChoose(network)
                  : undefined
              }
            />
          ))
        }
      </LoadState>
    </div>
  );
}

interface NetworkRowProps {
  network: CoinNetwork;
  isSelected: boolean;
  note: React.ReactNode;
  /** Undefined if the network can't be chosen. */
  onClick?: (() => void) | undefined;
}

/**
 * A missing `onClick` both disables the button and greys out the name, so a row can't look
 * available without being so.
 */
function NetworkRow({ network, isSelected, note, onClick }: NetworkRowProps) {
  const { name, standard } = splitNetworkName(network);
  return (
    <ChoiceButton
      selected={isSelected}
      onClick={onClick}
      disabled={!onClick}
      className="flex min-h-13 items-center gap-3 rounded-[10px] border px-3 py-2 text-start text-14 text-primary"
    >
      <span
        className={`wrap-anywhere min-w-0 flex-1 font-medium ${onClick ? '' : 'text-tertiary'}`}
      >
        {name} {standard && <span className="font-normal text-12 text-secondary">{standard}</span>}
      </span>
      <span className="max-w-[60%] text-end text-12 text-secondary">{note}</span>
    </ChoiceButton>
  );
}
