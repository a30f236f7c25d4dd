/*
 * Offers one button for each variant of the confirm dialog, and one for the offer dialog. Each
 * button waits until its dialog is closed and then shows the answer in a toast, so that the result
 * of every way out can be checked by hand.
 */
import { TriangleAlert } from 'lucide-react';
import { Button } from '../Button/Button';
import { Icon } from '../Icon';
import { showOffer } from '../OfferDialog/showOffer';
import type { Preview } from '../preview/Preview';
import { showToast } from '../Toast/showToast';
import { confirm } from './confirm';

/**
 * Taken from the function itself, because the module of `confirm` doesn't export the type of its
 * options.
 */
type ConfirmOptions = Parameters<typeof confirm>[0];

/**
 * The toast reads "true", "false" or "undefined". `String` makes a dismissal visible too, as its
 * answer isn't a text.
 */
const ConfirmButton = ({ label, question }: { label: string; question: ConfirmOptions }) => (
  <Button
    kind="outlined"
    label={label}
    onClick={async () => showToast(String(await confirm(question)))}
  />
);

/**
 * Without `cancelText` there is no cancel button, so the notice has a single button, and its
 * corner button answers false. The dialog that must be answered also turns off both ways to
 * dismiss it, which leaves only the confirm button.
 */
const preview: Preview = {
  question: (
    <ConfirmButton
      label="Question"
      question={{
        title: '删除地址',
        message: '删除后无法恢复，确定删除该提现地址吗？',
        cancelText: '取消',
      }}
    />
  ),
  'side by side': (
    <ConfirmButton
      label="Side by side"
      question={{
        message: 'Sign out of this account?',
        cancelText: 'Cancel',
        buttonLayout: 'horizontal',
      }}
    />
  ),
  'notice with a picture': (
    <ConfirmButton
      label="Notice"
      question={{
        title: 'Deposits are paused',
        message:
          'The network of this coin is being maintained. Coins that are sent now arrive later.',
        image: <Icon icon={TriangleAlert} size={60} className="text-warning" />,
        showClose: true,
      }}
    />
  ),
  'must be answered': (
    <ConfirmButton
      label="Must be answered"
      question={{
        title: 'Update needed',
        message: 'This version is no longer supported.',
        confirmText: 'Update',
        closesOnBack: false,
        closesOnTapOutside: false,
      }}
    />
  ),
  offer: (
    <Button
      kind="outlined"
      label="Offer"
      onClick={async () =>
        showToast(
          await showOffer({
            title: '开通合约账户',
            message: '您还没有开通合约账户，开通后即可开始交易。',
            primaryText: '立即开通',
            secondaryText: '以后再说',
            linkText: '了解合约交易',
          }),
        )
      }
    />
  ),
};

export default preview;
