/*
 * Draws one lead trader of the list as a card with figures, a small yield curve and a badge. The
 * figures come with the list item, whereas the curve is loaded by each row through its own query.
 * Tapping the card opens the lead trader's page, or the user's own tab if the row is their own.
 * The badge combines the list item with the user's own leader profile to decide what to show.
 */
import { useQuery } from '@tanstack/react-query';
import { UsersRound } from 'lucide-react';
import { HIDDEN_AMOUNT } from '@/data/assets/display';
import {
  type LeaderCard,
  type Period,
  traderApplyStatus,
  useIsOwnProfile,
  useOwnLeaderProfile,
  yieldCurveQuery,
} from '@/data/copying/leaders';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { Avatar } from '@/ui-kit/Avatar/Avatar';
import { Card } from '@/ui-kit/Card/Card';
import { DottedUnderlineText } from '@/ui-kit/DottedUnderlineText/DottedUnderlineText';
import { Icon } from '@/ui-kit/Icon';
import { LabelledValueGrid } from '@/ui-kit/LabelledValue/LabelledValueGrid';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { Sparkline } from '@/ui-kit/Sparkline/Sparkline';
import { Tag } from '@/ui-kit/Tag/Tag';
import { openLeaderPage, showCopyTradingTab } from '../../copyTradingTab';
import { drawdownText, explainDrawdown } from '../../figures/drawdown';
import { signedValueProps } from '../../figures/signedValueProps';
import { formatFollowerCount } from '../formatFollowerCount';

interface LeaderRowProps {
  readonly leader: LeaderCard;
  /** Period that the figures of the list cover. */
  readonly period: Period;
}

/**
 * The whole card is tappable through a surface stretched beneath the content. The content ignores
 * pointer events so that taps on texts and figures fall through to that surface, while buttons
 * inside it take pointer events again. Without that exception, a tap on the drawdown label would
 * open the page instead of the explanation.
 */
export function LeaderRow({ leader, period }: LeaderRowProps) {
  const t = useText();
  const isOwn = useIsOwnProfile(leader.uid);
  const { uid, nickName, avatar, aum, maxDrawdown30d } = leader;
  // Until it is known whose profile this is, isOwn isn't true and a tap opens the public page.
  const open = () => (isOwn ? showCopyTradingTab('mine') : openLeaderPage(uid));
  return (
    <Card className="relative">
      <PressableSurface
        aria-label={nickName || uid}
        onClick={open}
        className="absolute inset-0 rounded-xl"
      />
      <div className="pointer-events-none relative space-y-3 p-3 [&_button]:pointer-events-auto">
        <div className="flex items-center gap-2">
          <Avatar source={avatar} name={nickName} size={32} />
          <div className="min-w-0 flex-1">
            <h3 className="own-text-direction truncate font-medium text-14">{nickName || '--'}</h3>
            <p className="flex items-center gap-1 text-11 text-secondary tabular-nums">
              <Icon icon={UsersRound} size={12} />
              {formatFollowerCount(leader.currentFollowers, leader)}
            </p>
          </div>
          <FollowBadge leader={leader} />
        </div>
        <LabelledValueGrid
          figures={[
            {
              label: t('trade_periodProfit', { count: period }),
              ...signedValueProps(leader.profit30d),
            },
            { label: t('trade_roi'), ...signedValueProps(leader.yieldRate30d, { unit: '%' }) },
            { label: 'AUM', value: aum === null ? HIDDEN_AMOUNT : formatDecimal(aum, 2) },
            { id: 'curve', label: '', value: <YieldSparkline uid={uid} period={period} /> },
            {
              id: 'drawdown',
              label: (
                <DottedUnderlineText onClick={explainDrawdown}>
                  {t('trade_maxDrawdown')}
                </DottedUnderlineText>
              ),
              value: drawdownText(maxDrawdown30d),
            },
            {
              label: t('assets_winRate'),
              ...signedValueProps(leader.winRate, { unit: '%', trimZeros: true }),
            },
          ]}
        />
      </div>
    </Card>
  );
}

function YieldSparkline({ uid, period }: { readonly uid: string; readonly period: Period }) {
  // The empty default lets the sparkline render without points while the curve loads or if it
  // fails to load.
  const { data = [] } = useQuery(yieldCurveQuery(uid, period));
  return <Sparkline signed values={data.map(({ value }) => Number(value))} />;
}

/** Shows whether the user copies this lead trader, or could copy them. */
function FollowBadge({ leader }: Pick<LeaderRowProps, 'leader'>) {
  const t = useText();
  // Undefined until loaded. The check below treats that like having no profile, while the last
  // check tells the two apart.
  const ownProfile = useOwnLeaderProfile().data;
  const isOwn = useIsOwnProfile(leader.uid);
  // Somebody who is a lead trader gets no badge on any row, so this comes before the checks of the
  // row itself.
  if (traderApplyStatus(ownProfile ?? null) === 'isTrader') return null;
  // Being full wins over being followed: a full lead trader whom the user copies gets the tag for
  // full.
  if (leader.isFull) return <Tag tone="fall">{t('trade_fullPeople')}</Tag>;
  if (leader.isFollowed) return <Tag>{t('trade_following')}</Tag>;
  // Waits for the user's own profile, so that a lead trader doesn't briefly see an offer to copy.
  // The two tags above don't wait for it. The label is a plain span, so tapping it opens the page
  // like the rest of the card.
  if (ownProfile === undefined || isOwn) return null;
  return (
    <span className="rounded-lg bg-fill-strong px-3 py-1.5 font-semibold text-12">
      {t('trade_copy')}
    </span>
  );
}
