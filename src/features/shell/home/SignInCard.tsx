import { push } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Card } from '@/ui-kit/Card/Card';

export function SignInCard() {
  const t = useText();
  return (
    <div className="px-4 pt-1">
      <Card className="p-4">
        <h2 className="font-bold text-20">{t('shell_welcomeTitle')}</h2>
        <p className="mt-1 mb-4 text-12 text-secondary">{t('shell_welcomeText')}</p>
        <Button size="medium" label={t('trade_loginRegister')} onClick={() => push('/login')} />
      </Card>
    </div>
  );
}
