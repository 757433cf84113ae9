import { File } from 'expo-file-system';
import { Linking } from 'react-native';
import { alert } from './dialogs';
import { isFileAddress } from './fileAddress';
import { newFolder } from './newFolder';
import { notice } from './notice';
import { offerPlan } from './offerPlan';
import { restarted } from './restart';

/** Takes the PDFs that members open with this app in another one. Returns a function that ends this. */
export function watchHandedFiles(): () => void {
  // After a restart of its own, the app still has the address with which it was started before.
  Promise.all([restarted, Linking.getInitialURL()]).then(([again, address]) => {
    if (address && !again) take(address);
  }, console.warn);
  const subscription = Linking.addEventListener('url', ({ url }) => take(url));
  return () => subscription.remove();
}

async function take(address: string): Promise<void> {
  if (!isFileAddress(address)) return;
  try {
    const given = new File(address);
    const name = /\.pdf$/i.test(given.name) ? given.name : `${given.name}.pdf`;
    // The app may read the other app's file only for a while.
    const copy = new File(newFolder(), name);
    await given.copy(copy);
    if (offerPlan({ uri: copy.uri, name, size: copy.size })) return;
    alert('提示', '请先打开要上传商业计划书的页面，再把文件交给 Kinmora', [{ text: '知道了' }]);
  } catch (error) {
    console.warn(error);
    notice('文件暂时无法读取，请重试', 'error');
  }
}
