/** Shows a short message over whatever screen is open. The view layer installs it at start-up. */
export type ShowNotice = (text: string) => void;

let port: ShowNotice | null = null;

export const provideNotice = (show: ShowNotice) => {
  port = show;
};

export const noticePort = () => port;
