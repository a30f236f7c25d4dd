import { useState } from 'react';
import { popBackTo } from '@/navigation';
import { refreshSignedInUser } from '@/session';
import { useText } from '@/texts';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { NavigationBarAction } from '@/ui-kit/NavigationBar/NavigationBarAction';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TextField } from '@/ui-kit/TextField/TextField';
import { showToast } from '@/ui-kit/Toast/showToast';
import { sendAndShowOutcome } from '@/views/sending';
import { changeNicknameAction } from '../profileActions';

const MAX_LENGTH = 20;

const RULES = [
  'mine_userNicknameTip1',
  'mine_userNicknameTip2',
  'mine_userNicknameTip3',
  'mine_userNicknameTip4',
  'mine_userNicknameTip5',
];

/**
 * Changes the nickname that other users see. If the exchange refuses a name, it stays in the field.
 */
export function NicknameScreen() {
  const t = useText();
  const [name, setName] = useState('');
  const save = async () => {
    if (name === '') return showToast(t('mine_userNicknameHint'));
    const isStillHere = createStillHereCheck();
    const outcome = await sendAndShowOutcome(changeNicknameAction(name), {
      onPlaced({ message = '' }, { showMessage }) {
        // The exchange often sends only "success", or nothing. Show our own text then.
        const hasNoText = /^(success)?$/i.test(message);
        showMessage(hasNoText ? t('mine_changeSuccess') : message, 'success');
      },
    });
    if (outcome?.kind !== 'placed') return;
    void refreshSignedInUser();
    if (isStillHere()) popBackTo('/securityHome');
  };
  return (
    <PageFrame
      bar={
        <NavigationBar
          title={t('mine_userEditNickname')}
          trailing={
            <NavigationBarAction
              label={t('mine_kycSubmit')}
              onClick={save}
              className="text-accent"
            />
          }
        />
      }
    >
      <TextField
        label={t('mine_nickname')}
        placeholder={t('mine_userNicknameHint')}
        maxLength={MAX_LENGTH}
        counter
        value={name}
        onChange={setName}
        className="mt-3"
      />
      <ul className="mt-4 list-disc space-y-1.5 ps-4 text-12 text-secondary">
        {RULES.map((rule) => (
          <li key={rule}>{t(rule)}</li>
        ))}
      </ul>
    </PageFrame>
  );
}
