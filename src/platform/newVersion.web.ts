import { confirm } from './dialogs';
import { restartHere } from './reopen';

/** Another version has taken this one's place on the server, where the files of this one are gone. */
async function isReplaced(): Promise<boolean> {
  try {
    const page = await fetch(location.pathname, { cache: 'no-store' });
    const build = /"kinmoraBuild":"([^"]*)"/.exec(await page.text())?.[1];
    return build !== undefined && build !== globalThis.kinmoraBuild;
  } catch {
    return false;
  }
}

/**
 * Call it when code that the member waits for can't be fetched. If that is because the app has a new version, the
 * member is asked to reload, and the answer is true.
 */
export async function offerNewVersion(): Promise<boolean> {
  if (!(await isReplaced())) return false;
  const text = '刷新以后才能打开这里。还没提交的内容刷新后会丢失，可以先回去提交。';
  confirm(text, '刷新', () => void restartHere(), { title: 'Kinmora 有了新版本' });
  return true;
}
