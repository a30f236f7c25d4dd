/*
 * Shows how many shares of a sent packet were claimed and, once opened, who claimed them, when and
 * for how much. The claims come with the packet, so opening the list loads nothing. Whether it is
 * open is kept in this component alone, separately for each card.
 */
import { ChevronDown } from 'lucide-react';
import { useState } from 'react';
import { formatDate } from '@/lib/dates';
import { formatDecimal } from '@/lib/numbers';
import { keyInList } from '@/lib/read';
import { useText } from '@/texts';
import { Avatar } from '@/ui-kit/Avatar/Avatar';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { nameText } from '../packetTexts';
import { packetTime, type SentPacket } from '../RedPacket';

/** Collapsible list of the users who have claimed a share, and their amounts. */
export function ClaimList({ packet, unit }: { packet: SentPacket; unit: string }) {
  const t = useText();
  const [isOpen, setOpen] = useState(false);
  // The caller passes `unit` as a finished label, so the amounts here read the same as those on
  // the card around the list.
  const { claimDetails: claims } = packet;
  // The button works without claims too: it then shows a count of 0 and the arrow turns, but no
  // empty list is rendered below it. A claim whose amount is null keeps its row and shows `--`
  // instead of a number. The keys are made from the index alone, as no id of a claim is at hand.
  return (
    <div className="rounded-lg bg-fill">
      <PressableSurface
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
        className="flex min-h-11 w-full items-center gap-2 rounded-lg px-3 text-start text-12 text-secondary"
      >
        <span className="flex-1">
          {t('home_redpackViewClaimDetails', { count: claims.length })}
        </span>
        <Icon
          icon={ChevronDown}
          size={16}
          className={`transition-transform duration-200 ${isOpen ? 'rotate-180' : ''}`}
        />
      </PressableSurface>
      {isOpen && claims.length > 0 && (
        <ul className="divide-y divide-line px-3">
          {claims.map(({ nickname, receiverIsSelf, amount, claimTime, claimTimestamp }, index) => (
            <li key={keyInList(null, index)} className="flex items-center gap-3 py-3">
              <Avatar source={null} name={nickname} size={28} />
              <span className="min-w-0 flex-1">
                <span className="block truncate font-medium text-14">
                  {nameText(nickname, receiverIsSelf)}
                </span>
                <time dir="ltr" className="text-11 text-secondary tabular-nums">
                  {formatDate(packetTime(claimTime, claimTimestamp))}
                </time>
              </span>
              <bdi className="font-medium text-14 text-rise tabular-nums">
                {amount === null
                  ? '--'
                  : `+${formatDecimal(amount, undefined, { trimZeros: true })} ${unit}`}
              </bdi>
            </li>
          ))}
        </ul>
      )}
    </div>
  );
}
