import { ACCOUNTS } from '@/data/assets/accounts';
import type { AccountKind } from '@/lib/accountKinds';
import { checkFuturesAccountOpen, dispatchDeepLink } from '@/navigation';
import { useText } from '@/texts';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';

interface Opening {
  readonly label: string;
  readonly begin: () => unknown;
}

/** What leads to an account that the user doesn't have yet. */
const OPENINGS: Readonly<Partial<Record<AccountKind, Opening>>> = {
  futures: { label: 'assets_transferAccountFutures', begin: checkFuturesAccountOpen },
  earn: { label: 'assets_transferAccountEarn', begin: () => dispatchDeepLink('earn') },
};

/** Says that the user doesn't have an account that he has chosen, and leads to it. */
export function ClosedAccount({ account }: { readonly account: AccountKind }) {
  const t = useText();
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
