import { useState } from 'react'
import {
  Button,
  DataTable,
  Dropdown,
  DropdownSelect,
  Empty,
  EmptyImage,
  FileNameLabel,
  fileKindExtensions,
  fileTableStyles,
  IconImg,
  LogoHeader,
  RefreshBtn,
  Tab,
} from '..'
import styles from './Gallery.module.css'
import { Section } from './Section'

const files = Object.entries(fileKindExtensions).map(([kind, [ext = 'bin']]) => ({
  name: `第3课 海龟画图.${ext}`,
  ext,
  kind,
}))
const columns = [
  {
    title: '文件名',
    key: 'name',
    render: (file: (typeof files)[0]) => (
      <FileNameLabel name={file.name} extIcon={file.ext} searchText="海龟" onClick={() => {}} />
    ),
  },
  { title: '类型', dataIndex: 'ext', key: 'ext', width: 200, sorter: true },
]
const classes = ['三年级1班', '三年级2班', '四年级1班']

function ClassChoice() {
  const [selected, setSelected] = useState([classes[1]!])
  return (
    <DropdownSelect
      data={classes}
      selected={selected}
      onSelectChange={setSelected}
      getkey={(name) => name}
      onItemRender={(name) => name}
      onBottomRender={() => <Button type="text">新建班级</Button>}
      trigger={['click']}
      style={{ width: 200 }}
    >
      <Button>选择班级</Button>
    </DropdownSelect>
  )
}

/** A double-click begins to rename it. */
function RenamedFile() {
  const [name, setName] = useState('课堂评价表.xlsx')
  const [isEditing, setEditing] = useState(false)
  function rename(text: string) {
    setName(text)
    setEditing(false)
  }
  return (
    <FileNameLabel
      name={name}
      extIcon="xlsx"
      editable
      edit={isEditing}
      onDoubleClick={() => setEditing(true)}
      onInputBlur={rename}
    />
  )
}

export function Views() {
  return (
    <>
      <Section title="空状态">
        <div className={styles.empties}>
          {Object.values(EmptyImage).map((image) => (
            <Empty key={image} image={image} desc={image === 'networkError' ? '网络异常，请稍后重试' : image}>
              {image === 'networkError' && <Button type="primary">重新加载</Button>}
            </Empty>
          ))}
        </div>
      </Section>
      <Section title="导航">
        <div className={styles.row}>
          <LogoHeader />
          <LogoHeader size="small" />
          <IconImg name="teaching" active desc="授课" />
          <IconImg name="preparing" desc="云文件" />
          <RefreshBtn />
          <Dropdown menu={{ items: ['重启', '关机', '黑屏'].map((label) => ({ key: label, label })) }}>
            <Button>更多</Button>
          </Dropdown>
          <ClassChoice />
        </div>
      </Section>
      <Section title="文件">
        <Tab
          className={fileTableStyles.fileTab}
          items={['Vx 课件', '其它文件'].map((label) => ({ key: label, label }))}
        />
        <div className={fileTableStyles.fileTable}>
          <DataTable columns={columns} dataSource={files} rowKey="kind" pagination={false} rowSelection={{}} />
        </div>
        <RenamedFile />
      </Section>
    </>
  )
}
