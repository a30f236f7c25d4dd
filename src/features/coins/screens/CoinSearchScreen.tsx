/*
 * Lets the user search for a coin and then acts on the choice. The screen holds the keyword and
 * the purpose, `useCoinChoices` supplies the coins, and `CoinList` filters them and reports a
 * choice to `choose`. That function either returns the coin to the opener or continues to the
 * deposit or withdrawal page.
 */
import { useState } from 'react';
import { push, usePage } from '@/navigation';
import { useText } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { SearchField } from '@/ui-kit/SearchField/SearchField';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import type { CoinPurpose } from '@/views/coins';
import { openDepositPage } from '@/views/deposits';
import { type CoinChoice, useCoinChoices } from '../coinChoices';
import { rememberCoin } from '../lastCoins';
import { CoinList } from '../list/CoinList';

interface CoinSearchScreenProps {
  selectType?: CoinPurpose | null;
  /**
   * If set, the page returns the chosen coin to its opener. Otherwise it opens the deposit or
   * withdrawal page.
   */
  selectJumpType?: 'callBlock' | null;
}

/** Page to choose the coin for a deposit, a withdrawal, a transfer or a new address. */
export function CoinSearchScreen({ selectType, selectJumpType }: CoinSearchScreenProps) {
  const t = useText();
  const { close } = usePage<'/assetSearch'>();
  const [keyword, setKeyword] = useState('');
  // Without a type the page acts as the one for deposits, which affects the list, the history and
  // the next page.
  const purpose = selectType ?? 'deposit';
  const choices = useCoinChoices(purpose);

  // Handles rows and history chips alike. For a withdrawal it waits for the result of `push` and
  // closes this page only if that is `locked`; with any other result the search isn't closed from
  // here.
  async function choose({ coin: { coinName: coin }, isPaused }: CoinChoice) {
    // Rows of paused coins are disabled, so this is reached through the chips in `LastCoins`.
    if (isPaused) {
      const message = t(
        purpose === 'withdraw' ? 'assets_coinNotSupportWithdraw' : 'assets_depositPaused',
      );
      return void confirm({ message, confirmText: t('common_confirm') });
    }
    // Has to come before the returns below, so that a coin handed back to the opener is remembered
    // too. Transfers keep no history, but new addresses do.
    if (purpose !== 'transfer') rememberCoin(purpose, coin);
    if (selectJumpType || purpose === 'transfer' || purpose === 'addAddress') return close(coin);
    if (purpose === 'deposit') {
      openDepositPage(coin);
      close();
    } else if ((await push('/dwWithdrawScreen', { coin })) === 'locked') close();
  }

  return (
    <PageFrame
      bar={<NavigationBar title={t('assets_selectCurrency')} />}
      padding="none"
      scroll={false}
    >
      <div className="px-4 pt-1 pb-3">
        <SearchField value={keyword} onChange={setKeyword} />
      </div>
      <LoadState of={choices} loading={<RowListSkeleton />}>
        {(coins) => (
          <CoinList purpose={purpose} choices={coins} keyword={keyword} onChoose={choose} />
        )}
      </LoadState>
    </PageFrame>
  );
}
