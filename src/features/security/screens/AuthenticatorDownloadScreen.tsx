import { KeyRound } from 'lucide-react';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Icon } from '@/ui-kit/Icon';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';

/** Tells users to install an authenticator app before they get the key for it. */
export function AuthenticatorDownloadScreen() {
  const t = useText();
  return (
    <PageFrame
      bar={<NavigationBar title={t('mine_secureBindingGa')} />}
      footer={
        <Button
          label={t('mine_nextStep')}
          onClick={() => push('/googleVerificationBindUpdate', { isChange: false })}
        />
      }
    >
      <div className="flex min-h-full flex-col items-center justify-center gap-5 py-6 text-center">
        <span className="grid size-20 place-items-center rounded-3xl bg-accent/12 text-accent">
          <Icon icon={KeyRound} size={40} />
        </span>
        <p className="max-w-80 text-balance text-14 text-secondary">
          {t('mine_secureBindGaTips1')}
        </p>
        <p className="text-14">{t('mine_secureBindGaTips2')}</p>
      </div>
    </PageFrame>
  );
}
