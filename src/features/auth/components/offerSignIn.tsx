import { UserRoundCheck } from 'lucide-react';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';

/** Says that an account exists already; answers whether the user would rather sign in to it. */
export const offerSignIn = async (): Promise<boolean> =>
  (await confirm({
    title: l10nTranslate('authentication_accountExistsTitle'),
    message: l10nTranslate('authentication_accountExistsContents'),
    image: <Icon icon={UserRoundCheck} size={60} className="text-accent" />,
    confirmText: l10nTranslate('authentication_alertLogin'),
    cancelText: l10nTranslate('authentication_userCancel'),
    buttonLayout: 'horizontal',
  })) === true;
