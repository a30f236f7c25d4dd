import { BadgeCheck } from 'lucide-react';
import { l10nTranslate } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Icon } from '@/ui-kit/Icon';
import { openSheet } from '@/ui-kit/Sheet/openSheet';

/** Opens a sheet saying that the data was sent and that the exchange reviews it first. */
export const showReviewNotice = (text: 'trade_waitApplyResult' | 'trade_waitApprovalResult') =>
  openSheet<void>({
    content: () => (
      <div className="flex flex-col items-center gap-4 pt-6 text-center">
        <span className="grid size-20 place-items-center rounded-full bg-accent/12 text-accent">
          <Icon icon={BadgeCheck} size={44} />
        </span>
        <p className="text-14">{l10nTranslate(text)}</p>
      </div>
    ),
    footer: (close) => <Button label={l10nTranslate('common_iKnow')} onClick={() => close()} />,
  });
