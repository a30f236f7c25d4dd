/*
 * Lets the user choose a coin and a network and shows the address card for them, or the list of
 * networks while none is selected. The target belongs to the parent: the fields, the list and the
 * default address row all report a complete new target through `onTargetChange`.
 * `useTargetNetwork` then derives the network to display from it.
 */
import { splitNetworkName } from '@/data/networks';
import { useText } from '@/texts';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { SelectField } from '@/ui-kit/SelectField/SelectField';
import { CoinField } from '@/views/coins';
import { chooseNetwork, NetworkList } from '@/views/networks';
import { DepositFrame } from '../DepositFrame';
import { AddressCard, AddressSkeleton } from './AddressCard';
import { DefaultAddressRow } from './DefaultAddressRow';
import { type DepositTarget, useTargetNetwork } from './useTargetNetwork';

interface ChainDepositProps {
  target: DepositTarget;
  onTargetChange: (target: DepositTarget) => void;
}

/** Tab for deposits from another wallet or exchange. */
export function ChainDeposit({ target, onTargetChange }: ChainDepositProps) {
  const t = useText();
  const { coin } = target;
  // `selectedNetwork` can differ from `target.network`: it is null if the chosen network isn't
  // open, and it can be an automatically chosen one while the target still has null. So everything
  // below uses this value.
  const { networks, selectedNetwork } = useTargetNetwork(target);

  async function changeNetwork() {
    const next = await chooseNetwork({
      coin,
      direction: 'deposit',
      selected: selectedNetwork?.name,
    });
    // Without a result the target stays as it is.
    if (next) onTargetChange({ coin, network: next.name });
  }

  // A new coin clears the network, because the old name was chosen from another coin's list.
  return (
    <DepositFrame>
      <CoinField
        purpose="deposit"
        coin={coin}
        onChange={(next) => onTargetChange({ coin: next, network: null })}
      />
      {selectedNetwork && (
        <SelectField
          label={t('assets_depositTransferNetwork')}
          value={splitNetworkName(selectedNetwork).name}
          onOpen={changeNetwork}
        />
      )}
      <LoadState of={networks} loading={<AddressSkeleton />}>
        {(all) =>
          selectedNetwork ? (
            <AddressCard coin={coin} network={selectedNetwork} isOnlyNetwork={all.length === 1}>
              <DefaultAddressRow
                coin={coin}
                network={selectedNetwork}
                onTargetChange={onTargetChange}
              />
            </AddressCard>
          ) : (
            <NetworkList
              coin={coin}
              direction="deposit"
              onChoose={({ name }) => onTargetChange({ coin, network: name })}
            />
          )
        }
      </LoadState>
    </DepositFrame>
  );
}
