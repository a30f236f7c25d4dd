/*
 * Shows signed-in users their level and the way to the next one, and everyone else a prompt to
 * sign in. `useLevelPageData` supplies two separate results, `own` for the upper section and
 * `upgrade` for the lower, so each loads on its own. A pull refreshes through the hook's single
 * `refetch`.
 */
import { CircleHelp } from 'lucide-react';
import { push } from '@/navigation';
import { useUser } from '@/session';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { SignInPrompt } from '@/ui-kit/SignInPrompt/SignInPrompt';
import { HeroSkeleton } from '@/ui-kit/Skeleton/HeroSkeleton';
import { showTip } from '@/ui-kit/TipSheet/showTip';
import { mergeMembershipLevels } from '../upgrade/mergeMembershipLevels';
import { OwnLevel } from '../upgrade/OwnLevel';
import { UpgradeSection } from '../upgrade/UpgradeSection';
import { useLevelPageData } from '../upgrade/useLevelPageData';

/** The user's level with its fee rates, and how to reach the next one. */
export function LevelScreen() {
  const t = useText();
  const user = useUser();
  // Called without a user as well, since hooks can't depend on a condition. Only the rendering
  // below is split by `user`.
  const { own, upgrade, guaranteedDays, refetch } = useLevelPageData();
  // Reads `guaranteedDays` from the latest rendering, so the rules show the value known at the
  // time of the tap.
  const showRules = () =>
    showTip({
      title: t('mine_vipRulesTitle'),
      message: t('mine_vipRules', { days: guaranteedDays, appName: t('common_appName') }),
    });
  // The levels of the markets are merged twice: once to find out whether there is anything to
  // show, and once for the section itself. The section's key joins the user, the user's level and
  // the level of the progress, so a change in just one of them discards the section's state.
  return (
    <PageFrame
      padding="none"
      scroll={false}
      bar={
        <NavigationBar
          title={t('mine_userMyVipLevel')}
          trailing={
            <IconButton icon={CircleHelp} label={t('mine_vipRulesTitle')} onClick={showRules} />
          }
        />
      }
    >
      {user ? (
        <PullToRefresh onRefresh={() => refetch({ throwOnError: true })}>
          <LoadState of={own} loading={<HeroSkeleton className="px-4" />}>
            {(level) => <OwnLevel level={level} />}
          </LoadState>
          <h2 className="mt-5 px-4 font-bold text-16">{t('mine_personalVipUpgrade')}</h2>
          <LoadState
            of={upgrade}
            loading={<HeroSkeleton className="px-4" />}
            isEmpty={({ levelsByMarket }) => mergeMembershipLevels(levelsByMarket).length === 0}
          >
            {(data) => (
              <UpgradeSection
                // Remounts the section when the user's level changes, so that it starts with the
                // new one.
                key={`${user.id} ${data.ownLevelId} ${data.progress.levelId}`}
                levels={mergeMembershipLevels(data.levelsByMarket)}
                {...data}
              />
            )}
          </LoadState>
          <div className="h-6" />
        </PullToRefresh>
      ) : (
        <SignInPrompt onSignIn={() => push('/login')} />
      )}
    </PageFrame>
  );
}
