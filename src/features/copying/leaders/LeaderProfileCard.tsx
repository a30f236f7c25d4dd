import { Hourglass, PencilLine, UserRoundCheck } from 'lucide-react';
import type { ReactNode } from 'react';
import type { LeaderProfile } from '@/data/copying/leaders';
import { formatDecimal } from '@/lib/numbers';
import { directionOf } from '@/lib/text/directionOf';
import { useText } from '@/texts';
import { Avatar } from '@/ui-kit/Avatar/Avatar';
import { Icon } from '@/ui-kit/Icon';
import { FigureGrid } from '@/ui-kit/LabelFigure/FigureGrid';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { followerCount } from './followerCount';

interface LeaderProfileCardProps {
  readonly profile: LeaderProfile;
  /** What can be done here, at the end of his name. */
  readonly action?: ReactNode;
  /** By the user: what is told of the terms isn't true of all that he has. */
  readonly isCopied?: boolean | undefined;
  /** On the user's own card: opens what he can change of it. */
  readonly onEdit?: () => void;
}

/** Who a lead trader is, and on which terms he is copied. */
export function LeaderProfileCard({ profile, action, isCopied, onEdit }: LeaderProfileCardProps) {
  const t = useText();
  const { nickName, avatar, intro, leaderDays, profitShareRatio } = profile;
  const isChanging = profile.updateApplyStatus === 0;
  return (
    <section className="space-y-3 py-2">
      {/* An action with long words, as "Настройки ведущего трейдера", has a line of its own. */}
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
                <span className="names-own-way truncate">{nickName}</span>
                <Icon
                  icon={isChanging ? Hourglass : PencilLine}
                  size={14}
                  className={isChanging ? 'text-warning' : ''}
                />
              </PressableSurface>
            ) : (
              <span className="names-own-way block truncate">{nickName || '--'}</span>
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
          <bdi dir={directionOf(intro)}>{intro}</bdi>
        </p>
      )}
      <FigureGrid
        columns={2}
        figures={[
          { label: t('trade_currentFollow'), value: followerCount(profile.followers, profile) },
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
