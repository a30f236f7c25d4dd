import { TriangleAlert } from 'lucide-react';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';

interface Warning {
  readonly message: string;
  readonly confirmText: string;
  readonly cancelText?: string;
}

/** Asks before an account leaves this device. */
export const warn = (warning: Warning) =>
  confirm({
    ...warning,
    image: <Icon icon={TriangleAlert} size={60} className="text-warning" />,
    buttonLayout: 'horizontal',
    showClose: !warning.cancelText,
  });
