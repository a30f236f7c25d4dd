import { useState } from 'react';
import { usePage } from '@/navigation';
import { useUser } from '@/session';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TextField } from '@/ui-kit/TextField/TextField';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { tell } from '../changes/tell';

/**
 * Words by which the user knows the exchange's own mails. The exchange takes none from the app yet:
 * the page says so, and asks for no codes that would lead to nothing.
 */
export function AntiPhishingScreen() {
  const t = useText();
  const { close } = usePage();
  const current = useUser()?.antiPhishingCode;
  const [code, setCode] = useState('');
  const submit = async () => {
    await tell('security_notSaved', 'security_notSavedTips');
    close();
  };
  return (
    <PageFrame
      bar={
        <NavigationBar
          title={t(current ? 'mine_secureModifyAntiFishingCode' : 'mine_secureSetAntiFishingCode')}
        />
      }
      footer={<Button label={t('mine_kycSubmit')} onClick={code ? submit : undefined} />}
    >
      <div className="space-y-5 py-3">
        <TipsBar>{t('mine_secureAntiFishingTips')}</TipsBar>
        {current && (
          <LabelFigure wraps label={t('mine_secureOldAntiFishingCode')} value={current} />
        )}
        <TextField
          size="extraLarge"
          label={t(current ? 'mine_secureNewAntiFishing' : 'mine_secureSetAntiFishingCode')}
          placeholder={t(
            current ? 'mine_secureInputNewAntiFishing' : 'mine_secureInputAntiFishingCode',
          )}
          value={code}
          onChange={setCode}
        />
      </div>
    </PageFrame>
  );
}
