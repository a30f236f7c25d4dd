import { CircleAlert, CircleCheck, Info, type LucideIcon } from 'lucide-react';
import { createPortal } from 'react-dom';
import { useStore } from 'zustand';
import { Icon } from '../Icon';
import { type ToastKind, toastStore } from './showToast';

const ICONS: Record<ToastKind, LucideIcon | null> = {
  plain: null,
  success: CircleCheck,
  warning: CircleAlert,
  info: Info,
};

/** The place is always there, so that screen readers notice what appears in it. */
export function ToastView() {
  const { toast } = useStore(toastStore);
  const icon = toast && ICONS[toast.kind];
  return createPortal(
    <div role="status" aria-live="polite" className="toast-place">
      {toast && (
        <div key={toast.key} className="toast">
          {icon && <Icon icon={icon} size={35} />}
          <p className="min-w-0 break-words">{toast.text}</p>
        </div>
      )}
    </div>,
    document.body,
  );
}
