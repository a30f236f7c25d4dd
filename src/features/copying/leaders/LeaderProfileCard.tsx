import { Hourglass, PencilLine, UserRoundCheck } from 'lucide-react';
import type { ReactNode } from 'react';
import type { LeaderProfile } from '@/data/copying/leaders';
import { formatDecimal } from '@/lib/numbers';
import { textDirectionOf } from '@/lib/text/textDirectionOf';
import { useText } from '@/texts';
import { Avatar } from '@/ui-kit/Avatar/Avatar';
import { Icon } from '@/ui-kit/Icon';
import { LabelledValueGrid } from '@/ui-kit/LabelledValue/LabelledValueGrid';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { formatFollowerCount } from './formatFollowerCount';

interface LeaderProfileCardProps {
  readonly profile: LeaderProfile;
  /** Button next to the name. */
  readonly action?: ReactNode;
  /**
   * Whether the user copies this lead trader. Adds a note that the displayed profit share doesn't
   * apply to positions that are already open.
   */
  readonly isCopied?: boolean | undefined;
  /** Only for the user's own profile: called to edit it. */
  readonly onEdit?: () => void;
}

/** Profile of a lead trader, with the number of followers and the profit share. */
export function LeaderProfileCard({ profile, action, isCopied, onEdit }: LeaderProfileCardProps) {
  const t = useText();
  const { nickName, avatar, intro, leaderDays, profitShareRatio } = profile;
  const isInReview = profile.updateApplyStatus === 0;
  return (
    <section className="space-y-3 py-2">
      {/* A long button text, such as "Настройки ведущего трейдера", moves the button to its own line. */}
      <div className="flex flex-wrap items-center justify-end gap-2">
        <Avatar source={avatar} name={nickName} size={36} />
        <div className="min-w-30 flex-1">
          <h2 className="font-bold text-14">
            {onEdit ? (
              <PressableSurface
                onClick={onEdit}
                aria-label={`${nickName}, ${t('trade_editMineInfo')}`}
                className="touch-target flex max-w-full items-center gap-1 rounded"
              >
                <span className="own-text-direction truncate">{nickName}</span>
                <Icon
                  icon={isInReview ? Hourglass : PencilLine}
                  size={14}
                  className={isInReview ? 'text-warning' : ''}
                />
              </PressableSurface>
            ) : (
              <span className="own-text-direction block truncate">{nickName || '--'}</span>
            )}
          </h2>
          <p className="mt-0.5 flex items-center gap-1 text-11 text-secondary">
            <Icon icon={UserRoundCheck} size={12} />
            <span className="min-w-0">
              {t(onEdit ? 'trade_uTraderForDays' : 'trade_traderForDays', {
                days: leaderDays ?? '--',
              })}
            </span>
          </p>
        </div>
        {action}
      </div>
      {intro && (
        <p className="wrap-anywhere text-12 text-secondary">
          <bdi dir={textDirectionOf(intro)}>{intro}</bdi>
        </p>
      )}
      <LabelledValueGrid
        columns={2}
        figures={[
          {
            label: t('trade_currentFollow'),
            value: formatFollowerCount(profile.followers, profile),
          },
          {
            label: t('trade_profitShareRatio'),
            value: profitShareRatio === null ? '--' : `${formatDecimal(profitShareRatio, 2)}%`,
          },
        ]}
      />
      {isCopied && <p className="text-11 text-tertiary">{t('trade_shareOfNewPositions')}</p>}
    </section>
  );
}
