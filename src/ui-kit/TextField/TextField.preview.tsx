import { ClipboardPaste, ScanLine } from 'lucide-react';
import { useState } from 'react';
import { useText } from '@/texts';
import { IconButton } from '../IconButton/IconButton';
import type { Preview } from '../preview/Preview';
import { PasswordField } from './PasswordField';
import { TextField, type TextFieldProps } from './TextField';

type TextProps = Partial<TextFieldProps> & { text?: string };

function Text({ text = '', ...props }: TextProps) {
  const [value, setValue] = useState(text);
  return <TextField {...props} value={value} onChange={setValue} />;
}

function Password({ text = '', ...props }: TextProps) {
  const [value, setValue] = useState(text);
  return <PasswordField {...props} value={value} onChange={setValue} />;
}

function Labelled() {
  const t = useText();
  const doNothing = () => {};
  return (
    <Text
      label="提现地址"
      placeholder="长按粘贴地址"
      note="TRC20"
      actions={
        <>
          <IconButton
            icon={ClipboardPaste}
            size="small"
            label={t('kit_confirm')}
            onClick={doNothing}
          />
          <IconButton icon={ScanLine} size="small" label={t('kit_confirm')} onClick={doNothing} />
        </>
      }
    />
  );
}

const preview: Preview = {
  'label, actions and note': Labelled,
  sizes: (
    <div className="space-y-2">
      {(['extraLarge', 'large', 'medium', 'small'] as const).map((size) => (
        <Text key={size} size={size} placeholder={size} />
      ))}
    </div>
  ),
  'filled, with a counter': <Text label="Remark" text="Rent" maxLength={30} counter />,
  'an error': <Text label="Account" text="nobody" error="账号不存在，请检查后重新输入" />,
  disabled: <Text label="UID" text="20394857" disabled />,
  'a password': (
    <div className="space-y-2">
      <Password placeholder="请输入密码" />
      <Password text="correct horse" size="extraLarge" />
    </div>
  ),
  'an error after the user has left the field': (
    <Text label="First name" minLength={3} allowed={/[A-Za-z ]/} />
  ),
};

export default preview;
