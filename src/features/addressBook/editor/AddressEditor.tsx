import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { type KnownAddress, networkOfAddress, saveAddressAction } from '@/data/addressBook';
import { useSpotBalances } from '@/data/assets/accounts';
import {
  isExplicitlyOpen,
  isValidAddress,
  memoRuleOf,
  networksQuery,
  splitNetworkName,
} from '@/data/networks';
import { cleanMemo } from '@/lib/text/removeInvisible';
import { retryUntilLoaded } from '@/net/http';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Card } from '@/ui-kit/Card/Card';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { SelectField } from '@/ui-kit/SelectField/SelectField';
import { AddressField, MemoField, TrustSwitch, useCoinOfAddress } from '@/views/addressBook';
import { CoinField, chooseCoin } from '@/views/coins';
import { chooseNetwork } from '@/views/networks';
import { verifyForAction } from '@/views/security/verification';
import { RemarkField } from './RemarkField';
import { useSave } from './useSave';

interface Entry {
  readonly coin: string;
  /**
   * `name` of the network. Undefined until the user chooses one: the saved network or the only open
   * one is used then.
   */
  readonly network: string | undefined;
  readonly address: string;
  readonly memo: string;
  readonly remark: string;
  readonly isTrusted: boolean;
}

const entryOf = (coin: string, saved: KnownAddress | null): Entry => ({
  coin: saved?.coin ?? coin,
  network: undefined,
  address: saved?.address ?? '',
  memo: saved?.memo ?? '',
  remark: saved?.remark ?? '',
  isTrusted: saved?.isTrusted ?? false,
});

/**
 * Returns the chosen network. If the user hasn't chosen one, returns the saved network or the only
 * open one.
 */
function useNetwork({ coin, network }: Entry, saved: KnownAddress | null) {
  const query = { ...networksQuery('withdraw', coin), ...retryUntilLoaded, enabled: coin !== '' };
  const { data: networks = [] } = useQuery(query);
  if (network !== undefined) return networks.find(({ name }) => name === network) ?? null;
  if (saved && saved.coin === coin) return networkOfAddress(saved, coin, networks);
  const open = networks.filter((candidate) => isExplicitlyOpen(candidate, 'withdraw'));
  return open.length === 1 ? (open[0] ?? null) : null;
}

/** Returns the coin that the exchange lists first. Empty until the balances have loaded. */
function useFirstCoin(): string {
  const balances = Object.values(useSpotBalances().data?.allCoinMap ?? {});
  return balances.toSorted((one, other) => one.sort - other.sort)[0]?.coinName ?? '';
}

interface AddressEditorProps {
  coin: string;
  /** Null for a new address. */
  saved: KnownAddress | null;
}

export function AddressEditor({ coin, saved }: AddressEditorProps) {
  const t = useText();
  const savedCoin = useCoinOfAddress(saved);
  const savedAddress = saved && { ...saved, coin: savedCoin };
  const firstCoin = useFirstCoin();
  const [typedEntry, setTypedEntry] = useState(() => entryOf(coin, savedAddress));
  // A saved address never gets the first coin, even while its own coin is still loading.
  const entry = { ...typedEntry, coin: typedEntry.coin || (savedAddress?.coin ?? firstCoin) };
  const network = useNetwork(entry, savedAddress);
  /**
   * The user types a new address for the displayed network. Keep this network even if they haven't
   * chosen it: by default the only open network is displayed, and that can change meanwhile.
   */
  const networkToKeep = savedAddress ? {} : { network: network?.name ?? entry.network };
  const change = (part: Partial<Entry>) => setTypedEntry({ ...entry, ...networkToKeep, ...part });
  const { isBusy, save: send } = useSave();

  const memoRule = network ? memoRuleOf(network) : 'none';
  const address = entry.address.trim();
  const memo = memoRule === 'none' ? '' : cleanMemo(entry.memo);
  const isAddressValid = network === null || isValidAddress(address, network);
  const isComplete = network !== null && address !== '' && (memo !== '' || memoRule !== 'needed');

  const changeCoin = (next: string) => change({ coin: next, network: undefined, memo: '' });
  async function chooseCoinBeforeNetwork() {
    const next = await chooseCoin('addAddress');
    if (next) changeCoin(next);
  }
  async function changeNetwork() {
    const selected = network?.name;
    const next = await chooseNetwork({
      coin: entry.coin,
      direction: 'withdraw',
      selected,
      address,
      allowsClosed: true,
    });
    if (!next?.name) return;
    // Keep the memo if the saved network wasn't found: the user may be choosing the same one again.
    const isOther = selected != null && next.name !== selected;
    change({ network: next.name, ...(isOther && { memo: '' }) });
  }
  const save = () => {
    const newEntry = {
      ...entry,
      network: network?.name ?? '',
      address,
      memo,
      remark: entry.remark.trim(),
      ...(network && {
        shown: { network: splitNetworkName(network).name, takesMemo: memoRule !== 'none' },
      }),
    };
    void send(
      saveAddressAction(savedAddress?.id ?? null, newEntry),
      verifyForAction(savedAddress ? 'editWithdrawAddress' : 'addWithdrawAddress'),
    );
  };

  return (
    <PageFrame
      bar={
        <NavigationBar
          title={t(savedAddress ? 'assets_editAddressPageTitle' : 'assets_dwAddAddressPageTitle')}
        />
      }
      footer={
        <Button
          label={t(savedAddress ? 'assets_save' : 'assets_kycSubmit')}
          loading={isBusy}
          onClick={isComplete && isAddressValid ? save : undefined}
        />
      }
    >
      <div className="flex flex-col gap-4 py-3">
        <CoinField purpose="addAddress" coin={entry.coin} onChange={changeCoin} />
        <SelectField
          label={t('assets_depositTransferNetwork')}
          placeholder={t('assets_selectNetwork')}
          value={network ? splitNetworkName(network).name : ''}
          onOpen={entry.coin ? changeNetwork : chooseCoinBeforeNetwork}
        />
        <AddressField
          value={entry.address}
          onChange={(next) => change({ address: next })}
          error={isAddressValid ? undefined : t('assets_dwAddressFormatError')}
        />
        <MemoField rule={memoRule} value={entry.memo} onChange={(next) => change({ memo: next })} />
        <RemarkField value={entry.remark} onChange={(next) => change({ remark: next })} />
        <Card className="px-4">
          <TrustSwitch
            title={t('assets_dwAddAddressVerifyFreeTips')}
            checked={entry.isTrusted}
            onChange={(next) => change({ isTrusted: next })}
          />
        </Card>
      </div>
    </PageFrame>
  );
}
