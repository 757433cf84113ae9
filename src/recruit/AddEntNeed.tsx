/*
 * Shows one form for two kinds of partnership need: what a project wants from a partner, or what a
 * member can offer. The route's `mode` selects a text table, and the same state and page serve
 * both kinds. Choices come from a picker modal and are kept by row key, then checked by `publish`
 * and turned into a request by `body`. A saved record is kept in a ref until the page closes, when
 * the opener's `callBack` receives it; a deletion is reported through `onDelete` instead.
 */
import { useRef, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { alert, confirm } from '../platform/dialogs';
import { DropDownHolder } from '../shell/DropDownHolder';
import type { ScreenProps } from '../shell/navigation';
import { useAppSelector, useSend } from '../shell/store';
import { useOnClose } from '../shell/useOnce';
import { createEditHireJoinNeed, deleteNeed } from '../store/actions/profileActions';
import type { HiringBody, JobDescriptionRecord, NeedOptions, SeekingBody } from '../store/records/need';
import { bodyOf } from '../store/request';
import { CheckboxField } from '../ui/forms/CheckboxField';
import { EditCell } from '../ui/forms/EditCell';
import { FormHeading } from '../ui/forms/FormHeading';
import { FormPage } from '../ui/forms/FormPage';
import { PickerModal } from '../ui/forms/PickerModal';
import { SaveOrDelete } from '../ui/forms/SaveOrDelete';
import { SelectorArrow } from '../ui/forms/SelectorArrow';
import { TextAreaCell } from '../ui/forms/TextAreaCell';
import { useBusy } from '../ui/forms/useBusy';

/**
 * The row keys double as keys of the option lists, which is how the picker finds its data.
 */
type Choice = keyof NeedOptions;

/**
 * `picker` is the title of the picker modal, and `missing` is the error shown when the row has no
 * choice.
 */
interface Row {
  key: Choice;
  title: string;
  picker: string;
  missing: string;
}

/**
 * Both forms spread this and add a title of their own. `as const` keeps `key` a literal, so it
 * still fits `Choice`.
 */
const role = { key: 'role', picker: '请选择你加入项目的角色', missing: '合伙角色不能为空' } as const;

/**
 * The order of `rows` is both the order on the page and the order in which `publish` looks for a
 * missing choice.
 */
const forms = {
  hiring: {
    heading: '对TA的需求',
    rows: [
      { ...role, title: 'TA的角色' },
      { key: 'exp', title: 'TA的经验', picker: '请选择经验', missing: '经验不能为空' },
      { key: 'benefit', title: 'TA的回报', picker: '请选择合伙回报', missing: '合伙回报不能为空' },
    ] as Row[],
    text: '对该角色的要求（技能、资源、经验）',
    textName: '需求描述',
    example:
      '合伙人需要有XX（技能）的能力，在XX领域最好有一定的XX（资源），有一定的团队协作（能力），有大公司中层以上管理（经验）的优先考虑。(10~300字)',
  },
  ability: {
    heading: '我的合伙能力',
    rows: [
      { ...role, title: '可任角色' },
      { key: 'money', title: '可投资金', picker: '请选择可投入资金', missing: '可投资金不能为空' },
      { key: 'time', title: '可投时间', picker: '请选择可投入时间', missing: '可投时间不能为空' },
    ] as Row[],
    text: '我的个人优势（资源或者技能）',
    textName: '个人优势',
    example:
      '能够独立思考解决企业发展遇到的实际问题，曾在XX公司带过XX人的团队，擅长XX技能，有XX行业的人脉资源，获得过XX荣誉，目前在寻找XX类的项目加入。(10~300字)',
  },
};

/** The form of a partnership need: writes a new one, or changes or deletes it. */
export default function AddEntNeed({ navigation, route }: ScreenProps<'AddEntNeed'>) {
  const { mode, need, goal, jdOptions, hideDelete, onDelete, callBack } = route.params;
  // Any mode other than 'hiring' gets the ability form.
  const hiring = mode === 'hiring';
  const form = hiring ? forms.hiring : forms.ability;
  const send = useSend();
  // The options of the loaded profile win over those of the home state, and options passed in the
  // route win over both.
  const storedOptions = useAppSelector(({ Profile, Home }) => Profile.detail?.jd_options ?? Home.jdOptions);
  const options = jdOptions ?? storedOptions;

  // Only the choices are copied out of an existing need; a new need starts with all five
  // undefined. Keys that the current form doesn't show stay here but are left out of the request.
  const [chosen, setChosen] = useState<Partial<Record<Choice, string>>>(() => {
    const { role, exp, benefit, money, time } = need ?? {};
    return { role, exp, benefit, money, time };
  });
  const [idea, setIdea] = useState<{ id: number; title?: string } | undefined>(need?.idea);
  const [remote, setRemote] = useState(need?.can_remote ?? false);
  const [partTime, setPartTime] = useState(need?.can_pt ?? false);
  // An existing need brings its own description, even an empty one from the server. `goal` only
  // prefills a new need.
  const [text, setText] = useState((need ? need.description : goal) ?? '');
  // The row whose picker is open; undefined means that the modal is hidden.
  const [picking, setPicking] = useState<Row>();
  const [saving, save] = useBusy();
  const [deleting, remove] = useBusy();

  // A ref and not state, because the value is read when the page closes and nothing on screen
  // depends on it.
  const saved = useRef<JobDescriptionRecord>(undefined);
  // Closing without a successful save passes undefined to `callBack`.
  useOnClose(() => callBack?.(saved.current));

  // Builds the request from the current state. `jd_id` is undefined for a new need and holds the
  // id when one is changed.
  function body(): HiringBody | SeekingBody {
    const { role = '', exp = '', benefit = '', money = '', time = '' } = chosen;
    const common = { role, description: text.trim(), jd_id: need?.id };
    // The ability form sends money and time; experience, benefit, conditions and project belong to
    // hiring only.
    if (!hiring) return { ...common, money, time };
    // The two checkboxes travel as the strings 'true' and 'false', not as booleans.
    return {
      ...common,
      exp,
      benefit,
      can_remote: `${remote}`,
      can_pt: `${partTime}`,
      idea_id: idea?.id,
    };
  }

  function publish() {
    Keyboard.dismiss();
    // Finds the first row without a choice, counting both undefined and an empty string. With a
    // role and a benefit but no experience, the hiring form reports '经验不能为空'.
    const empty = form.rows.find(({ key }) => !chosen[key]);
    if (empty) return DropDownHolder.showError('', empty.missing);
    // Spaces at the ends don't count towards the 10 characters, just as `body` doesn't send them.
    // The upper limit of 300 is held by the text field's `maxLength`.
    if (text.trim().length < 10) return DropDownHolder.showError('', `${form.textName}描述为10~300字`);
    save(async () => {
      const answer = bodyOf(await send(createEditHireJoinNeed(body())));
      if (!answer) return;
      // Must be set before the page is popped, since closing hands this value to `callBack`.
      saved.current = answer.data;
      DropDownHolder.showSuccess('', need ? '合伙需求修改成功' : '合伙需求创建成功');
      // A new need also closes the page that offered the form.
      navigation.pop(need ? 1 : 2);
    });
  }

  function askToRemove({ id, alertTextOnCanNotDeleteJD: reason }: JobDescriptionRecord) {
    Keyboard.dismiss();
    const confirmed = () => {
      // A need that can't be deleted carries the reason as text. It's shown after the member
      // confirms, and no request is sent.
      if (reason) return alert(null, reason, [{ text: '知道了' }]);
      remove(async () => {
        const { error } = await send(deleteNeed(id));
        // On an error the page stays open and the opener isn't told of a deletion.
        if (error) return;
        onDelete?.(id);
        navigation.goBack();
      });
    };
    confirm('确认要删除？', '删除', confirmed, { destructive: true });
  }

  const chooseIdea = () =>
    navigation.navigate('MyIdea', {
      showEdit: false,
      // A call without an id leaves the project chosen before untouched.
      callBack(id, title = '') {
        if (id) setIdea({ id: Number(id), title });
      },
    });

  return (
    <>
      <FormPage contentStyle={styles.content}>
        <FormHeading text={form.heading} />
        {hiring ? (
          <EditCell
            isSelector
            title="关联项目"
            selectorValue={idea?.title}
            config={{ placeholder: '请选择TA要加入的项目' }}
            rightElement={<SelectorArrow />}
            onChange={chooseIdea}
          />
        ) : null}
        {form.rows.map((row) => (
          <EditCell
            key={row.key}
            isSelector
            required
            title={row.title}
            selectorValue={chosen[row.key]}
            config={{ placeholder: '请选择' }}
            rightElement={<SelectorArrow />}
            onChange={() => {
              // The keyboard would otherwise stay up while the picker opens.
              Keyboard.dismiss();
              setPicking(row);
            }}
          />
        ))}
        {hiring ? (
          <View style={styles.conditions}>
            <View style={styles.condition}>
              <CheckboxField title="可异地" status={remote} onPress={() => setRemote(!remote)} />
            </View>
            <View style={styles.condition}>
              <CheckboxField title="可兼职" status={partTime} onPress={() => setPartTime(!partTime)} />
            </View>
          </View>
        ) : null}
        <TextAreaCell
          required
          title={form.text}
          warningText={need?.admin_comment}
          placeholder={form.example}
          maxLength={300}
          defaultValue={text}
          value={text}
          inputStyle={styles.text}
          onChangeText={setText}
        />
        <SaveOrDelete
          title={need ? '修改需求' : '发布需求'}
          saving={saving}
          deleting={deleting}
          onSave={publish}
          onDelete={need && !hideDelete ? () => askToRemove(need) : undefined}
        />
      </FormPage>
      <PickerModal
        visible={!!picking}
        pickerTitle={picking?.picker}
        pickerData={picking && options?.[picking.key]}
        onConfirm={(values) => {
          // The values of several wheels become one string with spaces between them: ['a', 'b'] is
          // stored as 'a b'.
          if (picking) setChosen({ ...chosen, [picking.key]: values.join(' ') });
          setPicking(undefined);
        }}
        onCancel={() => setPicking(undefined)}
      />
    </>
  );
}

const styles = StyleSheet.create({
  content: { paddingHorizontal: 15 },
  conditions: { flexDirection: 'row' },
  condition: { flex: 1 },
  text: { height: 140 },
});
