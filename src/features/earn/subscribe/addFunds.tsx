import type { QueryClient } from '@tanstack/react-query';
import { reloadBalances } from '@/data/assets/accounts';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { ASSET_ACTION_ICONS, ensureCoinIsOpen } from '@/views/assets';
import { MethodList, type MethodOption, openDepositPage } from '@/views/deposits';

type FundingMethod = 'chain' | 'transfer';

const METHODS: readonly MethodOption<FundingMethod>[] = [
  [
    'chain',
    ASSET_ACTION_ICONS.deposit,
    'assets_dwRecordsDepositOnChain',
    'assets_accountTransferSelectorTopUpOnChainDesc',
  ],
  [
    'transfer',
    ASSET_ACTION_ICONS.transfer,
    'assets_transfer',
    'assets_accountTransferSelectorTransferDesc',
  ],
];

/** Lets the user deposit the coin, or transfer it from the futures account. */
export async function addFunds(client: QueryClient, coin: string) {
  const method = await openSheet<FundingMethod>({
    title: l10nTranslate('assets_accountTransferSelectorTitle'),
    content: (close) => (
      <>
        <p className="pb-3 text-14">{l10nTranslate('assets_accountTransferSelectorTips')}</p>
        <MethodList methods={METHODS} onChoose={close} />
      </>
    ),
  });
  if (method === 'chain' && (await ensureCoinIsOpen(client, 'deposit', coin)))
    openDepositPage(coin);
  if (method === 'transfer') {
    await push('/dwTransferScreen', { fromAccount: 'futures', toAccount: 'spot', coin });
    void reloadBalances(client, ['spot']);
  }
}
