import { useState } from 'react';
import { usePage } from '@/navigation';
import { useUser } from '@/session';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TextField } from '@/ui-kit/TextField/TextField';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { showMessage } from '../changes/showMessage';

/**
 * Page for the anti-phishing code, a text by which users recognise genuine emails from the
 * exchange. The exchange can't save it from the app yet. The page says so, and doesn't ask for
 * verification codes in vain.
 */
export function AntiPhishingScreen() {
  const t = useText();
  const { close } = usePage();
  const current = useUser()?.antiPhishingCode;
  const [code, setCode] = useState('');
  const submit = async () => {
    await showMessage('security_notSaved', 'security_notSavedTips');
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
          <LabelledValue wraps label={t('mine_secureOldAntiFishingCode')} value={current} />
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
