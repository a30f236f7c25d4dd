/*
 * Displays the profit analysis of one account and lets the user switch accounts from the title.
 * The account comes from the page's `type` parameter instead of local state: a choice updates the
 * parameter, and the new value arrives as a prop. `ProfitPage` has the account as its key, so a
 * switch mounts a fresh page without the state of the previous one.
 */
import { useAccountFeatures } from '@/data/assets/accountFeatures';
import { type ScreenProps, updateTopPage } from '@/navigation';
import { useText } from '@/texts';
import { DropdownTitleButton } from '@/ui-kit/DropdownTitleButton/DropdownTitleButton';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { ProfitPage } from '../profit/ProfitPage';
import type { ProfitAccount } from '../profit/profitQueries';

const TITLES: Readonly<Record<ProfitAccount, string>> = {
  spot: 'assets_spotPnl',
  futures: 'assets_futuresAccount',
};

/** Profit of the spot or the futures account. The title switches between them. */
export function ProfitScreen({ type }: ScreenProps<'/assetTradeSummaryScreen'>) {
  const t = useText();
  const { futures } = useAccountFeatures();
  // Only an explicit `false` removes futures. While the feature is still undefined, both accounts
  // are offered.
  const accounts: readonly ProfitAccount[] = futures === false ? ['spot'] : ['spot', 'futures'];
  // A missing or unavailable type falls back to spot. For example, "futures" becomes "spot" if
  // `futures` is false.
  const account = type && accounts.includes(type) ? type : 'spot';
  const choose = async () => {
    const index = await chooseOption({
      title: t('assets_pnlAnalysis'),
      options: accounts.map((option) => t(TITLES[option])),
      selected: accounts.indexOf(account),
    });
    // Compared with undefined because index 0, the spot account, is a valid choice.
    const next = index === undefined ? undefined : accounts[index];
    if (next) updateTopPage('/assetTradeSummaryScreen', { type: next });
  };
  return (
    <PageFrame
      padding="none"
      scroll={false}
      bar={
        <NavigationBar
          title={<DropdownTitleButton title={t(TITLES[account])} onClick={choose} />}
        />
      }
    >
      <ProfitPage key={account} account={account} />
    </PageFrame>
  );
}
