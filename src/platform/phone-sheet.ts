import { phone } from './phone';

const LOOK = `
  .phone-sheet { width: min(100vw, 430px); max-width: none; margin: auto auto 0; padding: 22px; border: 0; border-radius: 24px 24px 0 0; background: #2b2d33; color: #fff; font: 16px/1.4 system-ui; }
  .phone-sheet::backdrop { background: rgb(0 0 0 / 0.4); }
  .phone-sheet h2 { margin: 0 0 12px; font-size: 17px; }
  .phone-sheet :is(video, canvas) { display: block; width: 100%; border-radius: 12px; }
  .phone-sheet button { display: block; width: 100%; min-height: 48px; margin-top: 8px; border-radius: 12px; background: #43464f; color: inherit; }
`;

/** A sheet closes by itself after this many milliseconds, as on a real phone. */
const CLOSES_AFTER = 30_000;

/**
 * Asks the user in a sheet of the phone, over the app. `answers` has the result for the text of each button. Returns
 * null when the user cancels. `device.choose(text)` presses a button for the user, even before the sheet opens.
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
    button.onclick = () => {
      resolve(words); // before the tap is over, because only a tap may open a window
      sheet.close();
    };
    return button;
  });
  const style = document.createElement('style');
  style.textContent = LOOK;
  sheet.append(style, heading, ...(picture ? [picture] : []), ...buttons);
  const timer = setTimeout(() => sheet.close(), CLOSES_AFTER);
  sheet.onclose = () => {
    clearTimeout(timer);
    sheet.remove();
    resolve(sheet.returnValue);
  };
  document.body.append(sheet);
  sheet.showModal();
}
