import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { toastStore } from '../Toast/showToast';
import { PhoneField } from './PhoneField';

test.each([
  ['+86 138-0013-8000', '13800138000'],
  ['0086 13800138000', '13800138000'],
  // Some contact apps put an invisible mark before a copied number.
  ['\u202a+86 13800138000', '13800138000'],
  ['Tel: (+86) 13800138000', '13800138000'],
  ['+۸۶ ۱۳۸۰۰۱۳۸۰۰۰', '13800138000'],
  ['+49 170 1234567', null, '号码的国家区号与所选的不同'],
  ['13800138000 (Max 2)', null, '手机号格式不正确'],
  ['+49 170 1234567', null, '选择电话区号', ''],
])(
  'enters the pasted number %s as %s, or shows a message if that is null',
  async (copied, expected, problem = '', dialCode = '+86') => {
    const onChange = vi.fn();
    const { getByLabelText } = await render(
      <PhoneField
        label="Phone"
        value=""
        onChange={onChange}
        dialCode={dialCode}
        onDialCodeClick={() => {}}
      />,
    );
    await userEvent.click(getByLabelText('Phone'));
    const clipboardData = new DataTransfer();
    clipboardData.setData('text', copied);
    document.activeElement?.dispatchEvent(
      new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }),
    );
    if (expected) expect(onChange).toHaveBeenCalledWith(expected);
    else {
      expect(onChange).not.toHaveBeenCalled();
      expect(toastStore.getState().toast?.text).toBe(problem);
    }
  },
);
