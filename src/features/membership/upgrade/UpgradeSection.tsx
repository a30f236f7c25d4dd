/*
 * Lets the user swipe through the levels and explains the selected one below the carousel, with a
 * tab for each market. The selected index connects the two halves: the carousel sets it, and the
 * level, its status and the headline are derived from it on each render. The market is separate
 * state, so the tab stays the same when the user moves to another level.
 */
import { useState } from 'react';
import {
  type LevelMarket,
  type LevelProgress,
  levelNumber,
  type MembershipLevel,
  vipNumberOf,
} from '@/data/membership';
import { useText } from '@/texts';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { LevelCarousel } from './LevelCarousel';
import { LevelDetails } from './LevelDetails';
import { initialLevelIndex, levelStatusOf } from './levelStatus';

/**
 * Needs a text for each status that `levelStatusOf` can return, as the result is used directly as
 * a key.
 */
const HEADLINES = {
  completed: 'mine_vipCurrentLevelCompleted',
  available: 'mine_vipUpgradeToLevel',
  locked: 'mine_vipUnlockHigherLevel',
} as const;

interface UpgradeSectionProps {
  /** At least one. */
  readonly levels: readonly MembershipLevel[];
  /**
   * A level may be in only one of the two lists. The lookup by `levelId` then gives `LevelDetails`
   * undefined for the other market, while the headline still works because it uses `levels`.
   */
  readonly levelsByMarket: Readonly<Record<LevelMarket, readonly MembershipLevel[]>>;
  readonly ownLevelId: string;
  readonly progress: LevelProgress;
}

/** All levels to swipe through, with the fee rates and requirements of the one in the centre. */
export function UpgradeSection({
  levels,
  levelsByMarket,
  ownLevelId,
  progress,
}: UpgradeSectionProps) {
  const t = useText();
  // If `current` is 0, `levelStatusOf` reports every level as locked, whatever `next` is.
  const position = { current: levelNumber(ownLevelId), next: levelNumber(progress.levelId) };
  // Calculated only on mount, so that later data doesn't move the carousel away from the user's
  // selection. With levels 1 to 4, a user at 2 whose next level is 3 starts at index 2.
  const [selectedIndex, setSelectedIndex] = useState(() => initialLevelIndex(levels, position));
  const [market, setMarket] = useState<LevelMarket>('spot');
  // Falls back to the first level if the list has become shorter than the index. Null is returned
  // only for an empty list, and after all hooks, whose order must not change between renders.
  const level = levels[selectedIndex] ?? levels[0];
  if (!level) return null;
  const status = levelStatusOf(level, position);
  return (
    <>
      <LevelCarousel levels={levels} selectedIndex={selectedIndex} onSelect={setSelectedIndex} />
      <div className="relative mx-4 mt-3 rounded-xl border bg-surface">
        <span className="absolute start-1/2 -top-1.5 size-3 -translate-x-1/2 rotate-45 border-s border-t bg-surface rtl:translate-x-1/2" />
        <h3 className="border-b px-3 py-3 text-center font-medium text-14">
          {t(HEADLINES[status], { level: vipNumberOf(level) ?? 0 })}
        </h3>
        <div className="pt-3">
          <Tabs
            tabs={[
              { value: 'spot', label: t('mine_spot') },
              { value: 'futures', label: t('mine_trialContract') },
            ]}
            value={market}
            onChange={setMarket}
          >
            <TabBar kind="segmented" size="small" className="mx-3" />
            <TabPages<LevelMarket>>
              {(page) => (
                <LevelDetails
                  market={page}
                  level={levelsByMarket[page].find(({ levelId }) => levelId === level.levelId)}
                  status={status}
                  progress={progress}
                />
              )}
            </TabPages>
          </Tabs>
        </div>
      </div>
    </>
  );
}
