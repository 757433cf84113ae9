import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { type AppEvents, events } from '../../platform/events';
import { ImagePickerManager } from '../../platform/ImagePickerManager';
import { imageMultiplePickerConfig } from '../../shell/commonUtils';
import type { Navigation } from '../../shell/navigation';
import { withPrivateToken } from '../../shell/withPrivateToken';
import type { FormAnswer, FormField } from '../../store/records/form';
import { type Answer, type Answers, kindOf } from './answers';

/** Holds the answers of a form, with the functions that add pictures, videos and files. */
export function useAnswers(form: readonly FormField[], given: readonly FormAnswer[], navigation: Navigation) {
  const [begin] = useState<Answers>(() =>
    Object.fromEntries(given.map(({ title, answer }) => [title, asGiven(form, title, answer)])),
  );
  const [answers, setAnswers] = useState(begin);
  const answer = (title: string, value: Answer | undefined) =>
    setAnswers((before) => ({ ...before, [title]: value }));

  // Another app can hand over a PDF at any moment. It is the answer to the field that asked for one, unless the
  // member has opened another page since.
  const lastFileField = form.findLast((field) => kindOf(field) === 'file')?.title;
  const waiting = useRef<string>(undefined);
  const takeFile = useEffectEvent((file: AppEvents['KinmoraDidChoosePlanPDF']) => {
    const title = waiting.current ?? lastFileField;
    if (title !== undefined && (asked.current || navigation.isFocused())) answer(title, file);
  });
  const asked = useRef(false);
  useEffect(
    () =>
      navigation.addListener('focus', () => {
        asked.current = false;
      }),
    [navigation],
  );
  useEffect(() => events.on('KinmoraDidChoosePlanPDF', (file) => takeFile(file)), []);

  return {
    answers,
    changed: JSON.stringify(answers) !== JSON.stringify(begin),
    answer,
    addImage: (title: string) =>
      ImagePickerManager.showImagePicker(
        { ...imageMultiplePickerConfig, allowsEditing: false },
        ({ uri, data }) => {
          // The picker has already told the member about a failure.
          if (!data || !uri) return;
          setAnswers((before) => {
            const pictures = before[title];
            return { ...before, [title]: [...(Array.isArray(pictures) ? pictures : []), uri] };
          });
        },
      ),
    addVideo: (title: string) =>
      ImagePickerManager.launchImageLibrary({ mediaType: 'video', durationLimit: 20 }, (video) => {
        const { url, fileSize = 0 } = video;
        // Without an address no video was chosen, and the one before stays.
        if (url) answer(title, { ...video, url, fileSize });
      }),
    async openFile(title: string) {
      const file = answers[title];
      if (typeof file === 'string' && file) {
        navigation.navigate('PDFViewer', { uri: await withPrivateToken(file) });
      } else if (!file) {
        waiting.current = title;
        asked.current = true;
        navigation.navigate('UploadExample');
      }
    },
  };
}

/** A single stored picture may be sent as a plain address instead of a list. */
const asGiven = (form: readonly FormField[], title: string, answer: FormAnswer['answer']) =>
  typeof answer === 'string' && form.some((field) => field.title === title && kindOf(field) === 'image')
    ? [answer].filter(Boolean)
    : answer;
