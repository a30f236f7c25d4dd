/*
 * Joins two tables keyed by account kind: one gives the name in the alert text, the other the
 * label and action of the link after it.
 */
import { ACCOUNTS } from '@/data/assets/accounts';
import type { AccountKind } from '@/lib/accountKinds';
import { useText } from '@/texts';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { ACCOUNT_OPENINGS } from './accountOpenings';

/** Tells the user that they don't have the chosen account yet, and offers to open it. */
export function MissingAccountNotice({ account }: { readonly account: AccountKind }) {
  const t = useText();
  // Futures and earn have an entry here; for spot and copying it is null, and only the text is
  // shown.
  const opening = ACCOUNT_OPENINGS[account];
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
