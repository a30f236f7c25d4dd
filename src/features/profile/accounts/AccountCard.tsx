import { Copy } from 'lucide-react';
import { HIDDEN_AMOUNT, hidesAmounts, useAmountsHidden } from '@/data/assets/display';
import { hasLock } from '@/data/security/lock';
import { formatDecimal } from '@/lib/numbers';
import { SharedElement } from '@/navigation';
import type { SavedAccount } from '@/session';
import { useText } from '@/texts';
import { Avatar } from '@/ui-kit/Avatar/Avatar';
import { Card } from '@/ui-kit/Card/Card';
import { copyAndConfirm } from '@/ui-kit/copyAndConfirm';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';

const balanceTextOf = ({ balanceUsdt }: SavedAccount) =>
  `${balanceUsdt === null ? '--' : formatDecimal(balanceUsdt, 2, { mode: 'truncate' })} USDT`;

interface AccountCardProps {
  readonly account: SavedAccount;
  /** Not set for the account that is signed in. */
  readonly onChoose?: () => void;
}

export function AccountCard({ account, onChoose }: AccountCardProps) {
  const t = useText();
  const { uid, name, avatarUrl } = account;
  // The balance of another account must stay hidden if that account hides its amounts or has an app
  // lock.
  const isPrivate = onChoose !== undefined && (hidesAmounts(uid) || hasLock(uid));
  const isHidden = useAmountsHidden() || isPrivate;
  return (
    <Card className="relative flex items-center gap-3 overflow-hidden px-4 py-3.5">
      {onChoose ? (
        <PressableSurface
          aria-label={name || uid}
          onClick={onChoose}
          className="absolute inset-0"
        />
      ) : (
        <span className="absolute end-0 top-0 rounded-es-lg bg-success/12 px-2 py-0.5 text-10 text-success">
          {t('mine_switchAccountCurrentLogin')}
        </span>
      )}
      <SharedElement name={`avatar_${uid}`}>
        <Avatar source={avatarUrl} name={name} />
      </SharedElement>
      <div className="flex min-w-0 flex-1 flex-wrap items-center gap-x-3">
        <div className="min-w-0 flex-[1_1_130px]">
          <p className="truncate font-semibold text-14">{name || uid}</p>
          <p className="flex items-center gap-1 text-12 text-tertiary">
            UID <span className="text-secondary tabular-nums">{uid}</span>
            {/* No `touch-target`: the larger tap area would cover part of the card, which is a button itself. */}
            <PressableSurface
              aria-label={t('mine_copyUid')}
              onClick={() => copyAndConfirm(uid)}
              className="grid size-6 place-items-center"
            >
              <Icon icon={Copy} size={14} />
            </PressableSurface>
          </p>
        </div>
        <p className="text-12 text-secondary tabular-nums">
          <bdi>{isHidden ? HIDDEN_AMOUNT : balanceTextOf(account)}</bdi>
        </p>
      </div>
    </Card>
  );
}
