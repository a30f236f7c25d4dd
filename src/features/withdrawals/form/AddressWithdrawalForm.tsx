import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useCoinBalance } from '@/data/assets/accounts';
import { useCoin } from '@/data/markets';
import { type CoinNetwork, normalizeName, splitNetworkName } from '@/data/networks';
import { canSendOrNotify } from '@/data/sending';
import { withdrawalCostsQuery } from '@/data/withdrawals';
import { push } from '@/navigation';
import { retryUntilLoaded } from '@/net/http';
import { useText } from '@/texts';
import { SelectField } from '@/ui-kit/SelectField/SelectField';
import { AddressField, MemoField } from '@/views/addressBook';
import { CoinField } from '@/views/coins';
import { chooseNetwork } from '@/views/networks';
import { withdrawalActionKey } from '../confirm/sendWithdrawal';
import { chooseAddress } from '../picker/chooseAddress';
import { FormFrame } from './FormFrame';
import { useWithdrawalAmount } from './useWithdrawalAmount';
import { useWithdrawalTarget } from './useWithdrawalTarget';
import { WithdrawalAmountFields } from './WithdrawalAmountFields';
import { WithdrawalFooter } from './WithdrawalFooter';
import { networkTerms, refusalMessageOf } from './withdrawalTerms';

/** Loads fee and limits of the selected network. Each network has its own. */
function useNetworkTerms(coin: string, network: CoinNetwork | null) {
  const precision = useCoin(coin)?.showPrecision;
  const { data: costs, failureReason } = useQuery({
    ...withdrawalCostsQuery(network?.name || coin),
    ...retryUntilLoaded,
    enabled: network !== null,
  });
  const tip = network ? costs?.mainChainNameTip.trim() : '';
  return {
    terms: networkTerms(network, { costs: network ? costs : undefined, precision }),
    refusal: refusalMessageOf(failureReason),
    /** Hint about this network. Undefined if the exchange sends only the network's name. */
    tip:
      tip && normalizeName(tip) !== normalizeName(network?.mainChainName ?? '') ? tip : undefined,
  };
}

interface AddressWithdrawalFormProps {
  coin: string;
  onCoinChange: (coin: string) => void;
}

/** Form for a withdrawal to an address outside the exchange. */
export function AddressWithdrawalForm({ coin, onCoinChange }: AddressWithdrawalFormProps) {
  const t = useText();
  const client = useQueryClient();
  const target = useWithdrawalTarget(coin);
  const { network, displayedNetwork, accepted } = target;
  const { terms: loadedTerms, refusal, tip } = useNetworkTerms(coin, network);
  const amountField = useWithdrawalAmount(coin, loadedTerms, network?.name ?? '');
  const { arriving, problem, terms } = amountField;
  const notes = useCoinBalance(coin)?.withdrawNotes;

  async function changeNetwork() {
    const { address } = target;
    const next = await chooseNetwork({
      coin,
      direction: 'withdraw',
      selected: network?.name,
      address,
    });
    if (next) target.setNetwork(next);
  }
  async function openAddressBook() {
    const selected = await chooseAddress(coin, client);
    if (selected) target.choose(selected);
  }
  const canContinue = accepted && arriving && terms.fee && problem === null;
  async function openConfirmation() {
    if (!canContinue || !canSendOrNotify(withdrawalActionKey(coin))) return;
    const mayHaveBeenSent = await push('/dwWithdrawConfirmScreen', {
      withdrawal: {
        kind: 'chain',
        coin,
        amount: arriving.toFixed(),
        fee: terms.fee?.toFixed() ?? '',
        decimals: terms.decimals,
        ...accepted,
      },
    });
    if (mayHaveBeenSent) amountField.setAmount('');
  }

  return (
    <FormFrame
      footer={
        <WithdrawalFooter
          coin={coin}
          amountField={amountField}
          canAddFee
          onSend={canContinue ? openConfirmation : undefined}
        />
      }
    >
      <CoinField purpose="withdraw" coin={coin} onChange={onCoinChange} />
      <AddressField
        value={target.address}
        onChange={target.setAddress}
        onAddressBook={openAddressBook}
        error={target.error}
        note={target.hasEntryChanged ? t('assets_addressBookChanged') : undefined}
      />
      <SelectField
        label={t('assets_depositTransferNetwork')}
        placeholder={t('assets_selectNetwork')}
        value={displayedNetwork ? splitNetworkName(displayedNetwork).name : ''}
        onOpen={changeNetwork}
        error={target.isClosed ? t('assets_dwNotWithdraw') : undefined}
        note={tip}
      />
      <MemoField rule={target.memoRule} value={target.memo} onChange={target.setMemo} />
      <WithdrawalAmountFields
        coin={coin}
        amountField={amountField}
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
