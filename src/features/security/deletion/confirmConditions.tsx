import { CircleCheck, CircleX } from 'lucide-react';
import { l10nTranslate, useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Icon } from '@/ui-kit/Icon';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import type { DeletionCondition } from './conditions';

function Conditions({ conditions }: { readonly conditions: readonly DeletionCondition[] }) {
  const t = useText();
  const allMet = conditions.every(({ isMet }) => isMet);
  return (
    <div className="pb-4">
      <p className={`pb-2 text-14 ${allMet ? 'text-success' : 'text-danger'}`}>
        {t(
          allMet
            ? 'mine_personalDeactivateAccountReviewPass'
            : 'mine_personalDeactivateAccountReview',
        )}
      </p>
      <ul className="divide-y">
        {conditions.map(({ isMet, title }) => (
          <li key={title} className="flex min-h-12 items-center gap-3 py-2 text-14">
            <span
              role="img"
              aria-label={t(isMet ? 'security_met' : 'security_notMet')}
              className={isMet ? 'text-success' : 'text-danger'}
            >
              <Icon icon={isMet ? CircleCheck : CircleX} size={18} />
            </span>
            {t(title)}
          </li>
        ))}
      </ul>
    </div>
  );
}

/**
 * Shows the conditions. Returns whether the user continues, which is possible only if all of them
 * are met.
 */
export async function confirmConditions(
  conditions: readonly DeletionCondition[],
): Promise<boolean> {
  const allMet = conditions.every(({ isMet }) => isMet);
  const continues = await openSheet<true>({
    title: l10nTranslate('mine_reminder'),
    content: () => <Conditions conditions={conditions} />,
    footer: (close) => (
      <Button
        label={l10nTranslate('mine_personalDeactivateAccount')}
        onClick={allMet ? () => close(true) : undefined}
      />
    ),
  });
  return continues === true;
}
