import { View } from 'react-native';
import type { Navigation } from '../../shell/navigation';
import { EditCell } from './EditCell';
import { FormFieldTitle } from './FormFieldTitle';
import { formFieldStyles } from './formFieldStyles';
import { SelectorArrow } from './SelectorArrow';

interface RecordPickerFieldProps {
  title: string;
  required?: boolean;
  /** Called when a record has been chosen, not when the member returns without a choice. */
  onChange: (id: number | string, name: string) => void;
  navigation: Navigation;
  disabled?: boolean;
}

interface FieldProps extends RecordPickerFieldProps {
  /** Name and id, separated by "^". */
  value?: string;
  label: string;
  route: 'MyIdea' | 'SearchUser';
}

function RecordPickerField(props: FieldProps) {
  const { title, required, onChange, navigation, disabled, value, label, route } = props;
  const choose = () => {
    if (disabled) return;
    const callBack = (id?: number | string, name = '') => {
      if (id) onChange(id, name);
    };
    navigation.navigate(route, { showEdit: false, callBack });
  };
  return (
    <View style={formFieldStyles.field}>
      <FormFieldTitle title={title} required={required} />
      <EditCell
        isSelector
        title={label}
        selectorValue={value?.split('^')[0]}
        config={{ placeholder: '请选择' }}
        rightElement={<SelectorArrow />}
        onChange={choose}
      />
    </View>
  );
}

/** A form field to choose one of the member's own projects. */
export const IdeaPickerField = ({
  ideaString,
  ...props
}: RecordPickerFieldProps & { ideaString?: string }) => (
  <RecordPickerField {...props} value={ideaString} label="选择项目" route="MyIdea" />
);

/** A form field to choose a member. */
export const UserPickerField = ({
  userString,
  ...props
}: RecordPickerFieldProps & { userString?: string }) => (
  <RecordPickerField {...props} value={userString} label="选择用户" route="SearchUser" />
);
