import { alert } from '../platform/dialogs';

const REPORTED =
  '您此前的举报我们已经收到。管理员会在确查后以系统通知的方式告知您处理结果。在此之前请勿重复举报。谢谢';

/** Opens the report form, or says that the member has already sent a report. */
export function reportOnce(reported: boolean | undefined, openForm: () => void): void {
  if (reported) alert('', REPORTED, [{ text: '确认' }]);
  else openForm();
}
