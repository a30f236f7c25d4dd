import { ACCOUNTS } from '@/data/assets/accounts';
import type { AccountKind } from '@/lib/accountKinds';
import { checkFuturesAccountOpen, dispatchDeepLink } from '@/navigation';
import { useText } from '@/texts';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';

/** Asks whether to open the futures account, or leads to where the other one begins. */
export function offerAccount(account: AccountKind) {
  if (account === 'futures') checkFuturesAccountOpen();
  else dispatchDeepLink('earn');
}

/** Says that the user doesn't have an account that he has chosen, and leads to it. */
export function ClosedAccount({ account }: { readonly account: AccountKind }) {
  const t = useText();
  return (
    <p role="alert" className="flex flex-wrap items-center gap-x-3 text-12 text-danger">
      {t('assets_transferAccountClosed', { account: t(ACCOUNTS[account].name) })}
      <PressableSurface
        onClick={() => offerAccount(account)}
        className="touch-target rounded font-medium text-accent"
      >
        {t(account === 'futures' ? 'assets_transferAccountFutures' : 'assets_transferAccountEarn')}
      </PressableSurface>
    </p>
  );
}
