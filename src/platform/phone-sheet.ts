import { phone } from './phone';

const LOOK = `
  .phone-sheet { width: min(100vw, 430px); max-width: none; margin: auto auto 0; padding: 22px; border: 0; border-radius: 24px 24px 0 0; background: #2b2d33; color: #fff; font: 16px/1.4 system-ui; }
  .phone-sheet::backdrop { background: rgb(0 0 0 / 0.4); }
  .phone-sheet h2 { margin: 0 0 12px; font-size: 17px; }
  .phone-sheet :is(video, canvas) { display: block; width: 100%; border-radius: 12px; }
  .phone-sheet button { display: block; width: 100%; min-height: 48px; margin-top: 8px; border-radius: 12px; background: #43464f; color: inherit; }
`;

/** As phones do, it goes when nobody answers, after so many milliseconds. */
const PATIENCE = 30_000;

/**
 * A sheet of the phone itself, over the app: the person chooses one of the answers, by their words. Null when the sheet
 * is put away. `device.choose(words)` does it for them, also ahead of time.
 */
export async function askPerson<T>(title: string, answers: Record<string, T>, picture?: Element): Promise<T | null> {
  const words =
    phone.choices.shift() ?? (await new Promise<string>((resolve) => show(title, answers, resolve, picture)));
  return answers[words] ?? null;
}

function show(title: string, answers: object, resolve: (words: string) => void, picture?: Element): void {
  const sheet = document.createElement('dialog');
  sheet.className = 'phone-sheet';
  const heading = document.createElement('h2');
  heading.textContent = title;
  const buttons = [...Object.keys(answers), 'Cancelar'].map((words) => {
    const button = document.createElement('button');
    button.textContent = words;
    button.onclick = () => sheet.close(words);
    return button;
  });
  const style = document.createElement('style');
  style.textContent = LOOK;
  sheet.append(style, heading, ...(picture ? [picture] : []), ...buttons);
  const putAway = setTimeout(() => sheet.close(), PATIENCE);
  sheet.onclose = () => {
    clearTimeout(putAway);
    sheet.remove();
    resolve(sheet.returnValue);
  };
  document.body.append(sheet);
  sheet.showModal();
}
