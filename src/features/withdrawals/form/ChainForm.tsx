/*
 * Renders the form that sends a coin to an outside address and hands the finished entry to the
 * confirmation screen. The parent owns the coin, while address, network and memo come from
 * `useTarget`. The chosen network decides which costs are queried; these become the terms for
 * `useSum`, whose result the amount fields and the footer share. The footer gets a send handler
 * only once the target is accepted and the amount has no problem.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useCoinBalance } from '@/data/assets/accounts';
import { useCoin } from '@/data/markets';
import { type CoinNetwork, networkName, plainName } from '@/data/networks';
import { isFreeOrTell } from '@/data/sending';
import { withdrawalCostsQuery } from '@/data/withdrawals';
import { push } from '@/navigation';
import { untilLoaded } from '@/net/http';
import { useText } from '@/texts';
import { SelectField } from '@/ui-kit/SelectField/SelectField';
import { AddressField, MemoField } from '@/views/addressBook';
import { CoinField } from '@/views/coins';
import { chooseNetwork } from '@/views/networks';
import { withdrawalKey } from '../confirm/sendWithdrawal';
import { chooseAddress } from '../picker/chooseAddress';
import { FormFrame } from './FormFrame';
import { SumFields } from './SumFields';
import { SumFooter } from './SumFooter';
import { networkTerms, refusalOf } from './terms';
import { useSum } from './useSum';
import { useTarget } from './useTarget';

/** They count for this network only: with another one they are asked for anew. */
function useNetworkTerms(coin: string, network: CoinNetwork | null) {
  const precision = useCoin(coin)?.showPrecision;
  // No request goes out before a network is chosen. The coin only fills in the query key until
  // then, because the hook has to run on every render.
  const { data: costs, failureReason } = useQuery({
    ...withdrawalCostsQuery(network?.name || coin),
    ...untilLoaded,
    enabled: network !== null,
  });
  // A disabled query still returns whatever the cache holds under its key, so tip and costs are
  // both dropped while no network is chosen.
  const tip = network ? costs?.mainChainNameTip.trim() : '';
  return {
    terms: networkTerms(network, { costs: network ? costs : undefined, precision }),
    refusal: refusalOf(failureReason),
    /** What to mind on this network; some exchanges only repeat its name. */
    tip: tip && plainName(tip) !== plainName(network?.mainChainName ?? '') ? tip : undefined,
  };
}

interface ChainFormProps {
  coin: string;
  onCoin: (coin: string) => void;
}

/** Sends a coin to an address outside. */
export function ChainForm({ coin, onCoin }: ChainFormProps) {
  const t = useText();
  const client = useQueryClient();
  const target = useTarget(coin);
  const { network, shownNetwork, accepted } = target;
  const { terms: asked, refusal, tip } = useNetworkTerms(coin, network);
  // Fee and decimals are read from the terms that `useSum` gives back, not from the ones passed in
  // here.
  const sum = useSum(coin, asked, network?.name ?? '');
  const { arriving, problem, terms } = sum;
  const notes = useCoinBalance(coin)?.withdrawNotes;

  async function changeNetwork() {
    const { address } = target;
    const next = await chooseNetwork({ coin, way: 'withdraw', selected: network?.name, address });
    if (next) target.setNetwork(next);
  }
  async function openAddressBook() {
    const known = await chooseAddress(coin, client);
    if (known) target.choose(known);
  }
  // A fee of zero passes, since a Decimal object is truthy; only a missing fee blocks the way.
  const canGoOn = accepted && arriving && terms.fee && problem === null;
  async function goOn() {
    if (!canGoOn || !isFreeOrTell(withdrawalKey(coin))) return;
    // `toFixed()` without an argument keeps every digit and avoids exponents, so 0.00000001
    // doesn't travel as "1e-8".
    const mayHaveLeft = await push('/dwWithdrawConfirmScreen', {
      withdrawal: {
        kind: 'chain',
        coin,
        amount: arriving.toFixed(),
        fee: terms.fee?.toFixed() ?? '',
        decimals: terms.decimals,
        ...accepted,
      },
    });
    // Emptying the amount keeps a second tap from sending the same sum again. After a falsy result
    // the entry stays, so the user can correct it.
    if (mayHaveLeft) sum.type('');
  }

  return (
    <FormFrame
      footer={<SumFooter coin={coin} sum={sum} canSwitch onSend={canGoOn ? goOn : undefined} />}
    >
      <CoinField purpose="withdraw" coin={coin} onChange={onCoin} />
      <AddressField
        value={target.address}
        onChange={target.setAddress}
        onAddressBook={openAddressBook}
        error={target.error}
        note={target.isCorrected ? t('assets_addressBookChanged') : undefined}
      />
      <SelectField
        label={t('assets_depositTransferNetwork')}
        placeholder={t('assets_selectNetwork')}
        value={shownNetwork ? networkName(shownNetwork).name : ''}
        onOpen={changeNetwork}
        error={target.isClosed ? t('assets_dwNotWithdraw') : undefined}
        note={tip}
      />
      <MemoField rule={target.memoRule} value={target.memo} onChange={target.setMemo} />
      <SumFields
        coin={coin}
        sum={sum}
        refusal={refusal}
        missing={network ? undefined : t('assets_selectNetwork')}
      />
      {notes && (
        <section className="text-12 text-secondary">
          <h2 className="pb-1 font-medium text-primary">{t('assets_notes')}</h2>
          <p className="whitespace-pre-line">{notes}</p>
        </section>
      )}
    </FormFrame>
  );
}
