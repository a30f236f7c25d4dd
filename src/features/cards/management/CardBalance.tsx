import { Eye, EyeOff } from 'lucide-react';
import { isCardActionAvailable, type UserCard } from '@/data/cards';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { useCardBalance } from './useCardBalance';

/** Balance of the displayed card, and the button to top it up. */
export function CardBalance({ card }: { readonly card: UserCard }) {
  const t = useText();
  const { text, isHidden, toggle } = useCardBalance(card);
  const topUp = () => void push('/zIzavRechargeScreen', { card });
  return (
    <div className="flex items-end gap-3 px-4">
      <div className="min-w-0 flex-1">
        <p className="flex min-h-8 items-center gap-2 text-12 text-secondary">
          {t('assets_cardDetailsBalance')}
          <IconButton
            icon={isHidden ? EyeOff : Eye}
            size="small"
            label={t(isHidden ? 'assets_showAmounts' : 'assets_hideAmounts')}
            onClick={toggle}
          />
        </p>
        <ShrinkText className="font-bold text-28 tabular-nums">
          <bdi>{text}</bdi>
        </ShrinkText>
      </div>
      <Button
        size="small"
        fit="loose"
        label={t('cards_topUp')}
        onClick={isCardActionAvailable('topUp', card) ? topUp : undefined}
      />
    </div>
  );
}
