import { plainPrompts } from './plainPrompts';

export interface DialogTexts {
  readonly message: string;
  readonly confirm: string;
  readonly cancel: string;
}

/** What the session's own actions show, over whatever page is open. */
export interface Prompts {
  showToast(text: string): void;
  /** Ends with whether the user agreed. */
  showDialog(texts: DialogTexts): Promise<boolean>;
  /** Keeps all touches away until the answer is called. */
  coverScreen(): () => void;
}

let installed: Prompts = plainPrompts;

export const providePrompts = (prompts: Prompts) => {
  installed = prompts;
};

export const prompts = () => installed;
