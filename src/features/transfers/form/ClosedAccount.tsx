/*
 * Renders an alert that names an account the user lacks, followed by a link that starts opening
 * it.
 */
import { ACCOUNTS } from '@/data/assets/accounts';
import type { AccountKind } from '@/lib/accountKinds';
import { useText } from '@/texts';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { OPENINGS } from './openings';

/** Says that the user doesn't have an account that he has chosen, and leads to it. */
export function ClosedAccount({ account }: { readonly account: AccountKind }) {
  const t = useText();
  // Null for spot and copying, so the sentence then stands without a link. The result of begin()
  // is ignored: this component doesn't follow whether the account gets opened.
  const opening = OPENINGS[account];
  return (
    <p role="alert" className="flex flex-wrap items-center gap-x-3 text-12 text-danger">
      {t('assets_transferAccountClosed', { account: t(ACCOUNTS[account].name) })}
      {opening && (
        <PressableSurface
          onClick={() => void opening.begin()}
          className="touch-target rounded font-medium text-accent"
        >
          {t(opening.label)}
        </PressableSurface>
      )}
    </p>
  );
}
