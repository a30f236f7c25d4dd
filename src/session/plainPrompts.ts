import type { Prompts } from './prompts';

const TOAST_MS = 2500;

function show(className: string, text = ''): HTMLDialogElement {
  const element = document.createElement('dialog');
  element.className = `m-auto text-primary ${className}`;
  element.textContent = text;
  document.body.append(element);
  return element;
}

function button(label: string, className: string): HTMLButtonElement {
  const element = document.createElement('button');
  element.className = `min-h-11 flex-1 rounded-lg px-4 ${className}`;
  element.value = label;
  element.textContent = label;
  return element;
}

/** Simple, but whole: in force until the app installs its own. */
export const plainPrompts: Prompts = {
  showToast(text) {
    if (!text) return;
    const toast = show('rounded-lg bg-fill-strong px-4 py-3', text);
    toast.role = 'status';
    toast.popover = 'manual';
    toast.showPopover();
    setTimeout(() => toast.remove(), TOAST_MS);
  },

  showDialog({ message, confirm, cancel }) {
    const dialog = show('w-80 rounded-2xl bg-surface p-5 backdrop:bg-overlay');
    const form = document.createElement('form');
    form.method = 'dialog';
    const text = document.createElement('p');
    text.className = 'mb-5 text-center';
    text.textContent = message;
    const buttons = document.createElement('div');
    buttons.className = 'flex gap-3';
    buttons.append(button(cancel, 'bg-fill'), button(confirm, 'bg-strong text-on-strong'));
    form.append(text, buttons);
    dialog.append(form);
    dialog.showModal();
    return new Promise((resolve) => {
      dialog.addEventListener('close', () => {
        dialog.remove();
        resolve(dialog.returnValue === confirm);
      });
    });
  },

  coverScreen() {
    const cover = show('size-full max-h-none max-w-none bg-transparent backdrop:bg-transparent');
    cover.setAttribute('aria-busy', 'true');
    cover.addEventListener('cancel', (event) => event.preventDefault());
    cover.showModal();
    return () => cover.remove();
  },
};
