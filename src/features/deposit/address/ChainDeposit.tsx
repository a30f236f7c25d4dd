/*
 * Lets the user pick a coin and a network and shows the deposit address for them. The target comes
 * from the parent; `useTargetNetwork` looks up its network among the open ones, and the result
 * decides between the address card and the network list. Each choice goes back to the parent as a
 * new target. A separate query can find an obstacle, whose explanation then takes the place of
 * both card and list.
 */
import { useQuery } from '@tanstack/react-query';
import { isNetworkOpen, networkName, networksQuery } from '@/data/coinNetworks';
import { depositObstacleQuery } from '@/data/deposits';
import { useCoin } from '@/data/markets';
import { useText } from '@/texts';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { SelectField } from '@/ui-kit/SelectField/SelectField';
import { chooseCoin } from '@/views/coins';
import { OBSTACLE_TEXTS } from '@/views/deposits';
import { chooseNetwork, NetworkList } from '@/views/networks';
import { AddressCard, AddressSkeleton } from './AddressCard';
import { DefaultAddressRow } from './DefaultAddressRow';

/** Which address the user wants. */
export interface DepositTarget {
  readonly coin: string;
  /** The `name` of the network; null until one is chosen. */
  readonly network: string | null;
}

interface ChainDepositProps {
  target: DepositTarget;
  /**
   * Gets a complete new target, not just the changed part, because a network name only has meaning
   * together with its coin.
   */
  onTarget: (target: DepositTarget) => void;
}

const SECONDS = 10;

/** The network of the target as long as it is open; the only open one needn't be chosen. */
function useTargetNetwork({ coin, network }: DepositTarget) {
  // The list is fetched again at intervals. `cancelRefetch: false` lets a request that is still
  // running finish instead of starting it over.
  const networks = useQuery(networksQuery('deposit', coin));
  // One that closes while its address is shown takes it away.
  useIntervalTask(SECONDS, () => void networks.refetch({ cancelRefetch: false }), {
    firstCounter: 1,
  });
  // Empty while the list is loading, so nothing is chosen until it has arrived.
  const open = networks.data?.filter((one) => isNetworkOpen(one, 'deposit')) ?? [];
  const chosen = open.find(({ name }) => name === network) ?? (open.length === 1 ? open[0] : null);
  return { networks, chosen: chosen ?? null };
}

/**
 * Keeps no target of its own: another address appears only once the parent passes the changed
 * target back.
 */
export function ChainDeposit({ target, onTarget }: ChainDepositProps) {
  const t = useText();
  const { coin } = target;
  const info = useCoin(coin);
  const { networks, chosen } = useTargetNetwork(target);
  // Links lead here too.
  const permission = useQuery(depositObstacleQuery);

  // Choosing the same coin again changes nothing, so the network stays selected. Another coin
  // resets the network to null, because its name came from the list of the previous coin.
  async function changeCoin() {
    const next = await chooseCoin('deposit');
    if (next && next !== coin) onTarget({ coin: next, network: null });
  }
  async function changeNetwork() {
    // Passes the name from `chosen`, not from `target`, so that a network taken because it is the
    // only open one also counts as selected.
    const next = await chooseNetwork({ coin, way: 'deposit', selected: chosen?.name });
    if (next) onTarget({ coin, network: next.name });
  }

  // The obstacle is settled in the outer `LoadState`, before the inner one deals with the
  // networks. The coin field is outside both, so the user can still change the coin while
  // something is loading or an obstacle is displayed.
  return (
    <div className="page-scroller flex h-full flex-col gap-3 *:shrink-0 overflow-y-auto overscroll-contain px-4 pt-3 pb-[max(16px,var(--inset-bottom))]">
      <SelectField
        label={t('assets_coin')}
        value={info?.showName || coin}
        leading={<CoinIcon coin={coin} source={info?.icon} size={24} />}
        onOpen={changeCoin}
      />
      {chosen && (
        <SelectField
          label={t('assets_depositTransferNetwork')}
          value={networkName(chosen).name}
          onOpen={changeNetwork}
        />
      )}
      <LoadState of={permission} loading={<AddressSkeleton />}>
        {(obstacle) =>
          obstacle ? (
            <EmptyState className="py-16" text={t(OBSTACLE_TEXTS[obstacle])} />
          ) : (
            <LoadState of={networks} loading={<AddressSkeleton />}>
              {(all) =>
                chosen ? (
                  <AddressCard coin={coin} network={chosen} isOnlyNetwork={all.length === 1}>
                    <DefaultAddressRow coin={coin} network={chosen} onTarget={onTarget} />
                  </AddressCard>
                ) : (
                  <NetworkList
                    coin={coin}
                    way="deposit"
                    onChoose={({ name }) => onTarget({ coin, network: name })}
                  />
                )
              }
            </LoadState>
          )
        }
      </LoadState>
    </div>
  );
}
