/**
 * The page's icons by the code of the first in each run; the others of a run have the codes after it. Each is named, and
 * drawn by a picture of the icon package: "!" takes its filled form.
 */
export const iconRuns: Record<string, string> = {
  E800: `
    ic_vx_pos=presentation ic_glass-close=x ic_glass-close-light=x tool_ic_spell_delete=backspace
    tool-eraser-32=eraser triangleup=!caret-up right-open=caret-right videocam=video-camera volume-up=speaker-high
    picture=image music=music-notes search=magnifying-glass heart-empty=heart share=share-network
    resize-full=arrows-out-simple resize-small=arrows-in-simple move=arrows-out-cardinal
    resize-vertical=arrows-vertical resize-horizontal=arrows-horizontal down-open=caret-down stop=!stop pause=!pause
    cw=arrow-clockwise tool_ic_english_enter=arrow-elbow-down-left play=!play shuffle=shuffle attach=paperclip
    ok=check cancel=x-circle heart=!heart heart-empty-1=heart-straight star=!star cog=gear block=prohibit
    link-1=link-simple cursor=!cursor plus=plus minus=minus plus-circled=!plus-circle minus-circled=!minus-circle
    lock=lock lock-open=lock-open pin=push-pin arrows-cw=arrows-clockwise link=link right-open-outline=caret-right
    down-outline=caret-down left-outline=caret-left right-outline=caret-right up-outline=caret-up
    foreground=selection-foreground background=selection-background totop=arrow-line-up del=trash
    pencil=pencil-simple left-open=caret-left ic_del=!trash ic_fill_white=paint-bucket
    ic_foreground_white=!selection-foreground ic_totop=!arrow-line-up eraser=!eraser pen=pen record=!record
    ic_clone=copy left-open-outline=caret-left select=cursor-click loop=repeat folder=folder folder-open=folder-open
    spin5=spinner-gap rhombus=diamond cedilla=caret-double-down acute=caret-double-up square=square
    trianglert=!caret-right mobile-revocation=arrow-u-up-left music-1=music-note volume=speaker-low
    trash=trash-simple up-open=caret-up undo=arrow-u-up-left exchange-1=swap mobile-revocation-1=arrow-u-up-left
    volume-off-1=speaker-x tool-fullscreen-24=corners-out tool-fullscreen-32=corners-out tool-choose-24=cursor
    tool-pencil-32=pencil-simple tool-eraser-24=eraser zoom-in=magnifying-glass-plus tool-exit-24=corners-in
    tool-exit-32=corners-in tool-next-24=caret-right clean=broom tool-pencil-24=pencil-simple rotate=arrow-counter-clockwise
    tool-prev-24=caret-left zoom-out=magnifying-glass-minus tool-revocation-24=arrow-u-up-left
    tool-questionrepo-32=exam mobile-choose=cursor mobile-eraser=eraser mobile-list=list timer-stop=!stop-circle
    mobile-pencil=pencil-simple timer-add=plus-circle timer-reset=arrow-counter-clockwise timer-play=!play-circle
    tool-add-32=plus-circle tool-board-32=chalkboard tool-brush-32=paint-brush tool-camera-32=camera
    tool-check-32=check-circle tool-chemistry-32=flask tool-classhelper-32=student tool-close-32=x
    tool-clouddriver-32=cloud tool-colorboard-32=palette tool-cut-32=scissors tool-dictionary-32=book-open-text
    tool-experiment-32=test-tube tool-fill-32=paint-bucket tool-folder-32=folder-simple
  `,
  E87E: `
    ic_geometry_cylinder=cylinder tool-menu-1=list tool-menuclose-32=x-square tool-menuexit-32=sign-out
    tool-menumini-32=minus-square tool-open-32=folder-open
  `,
  E885: 'tool-planet-32=planet',
  E888: 'tool-recognition-32=scan',
  E88A: `
    tool-remoteteach-32=broadcast tool-returnedit-32=pencil-line tool-ruler-32=ruler tool-save-32=floppy-disk
  `,
  E88F: 'tool-sketchpad-32=scribble-loop tool-softpen-32=pen-nib',
  E892: `
    tool_ic_geometry_line=line-segment tool_ic_geometry_square=square tool_ic_geometry_circle=circle
    tool-zoom-32=magnifying-glass
  `,
  E897: 'tool-piano-32=piano-keys',
  E899: 'timer-fullscreen=frame-corners ic_geometry_cone=traffic-cone',
  E89C: 'tool_ic_geometry_line-1=line-segments',
  E8A0: 'sound=speaker-simple-high',
  E8A2: 'playing-1=speaker-simple-none playing-2=speaker-simple-low playing-3=speaker-simple-high',
  E8B3: `
    shape2=circle shape3=triangle shape4=diamond shape5=pentagon shape6=hexagon shape7=octagon shape8=parallelogram
    shape9=star shape10=heart shape11=chat-centered shape12=arrow-fat-right shape13=arrow-fat-up shape14=plus-circle
    shape15=cloud ic_laser_pointer-32=cursor-click shape1=rectangle tool_ic_geometry_circle-1=!circle
    tool_ic_geometry_square-1=!square ic_tool_size_normal=resize ic_geometry_cube=cube tool-topic-1=tree-structure
    ic_adjust_size_normal=arrows-out ic_adjust_size_selected=!arrows-out ic_spin_normal=arrows-counter-clockwise
    ic_spin_selected=!arrows-counter-clockwise icon-tool-poetry-32=scroll
  `,
  E8D1: 'tool-menu-32=list ic_angle_normal=angle',
  E8D4: `
    tool-choose-32=cursor return=arrow-u-down-left tool-more-32=dots-three-circle ic_periodic_table=table
    tool-redo-32=arrow-u-up-right tool-revocation-32=arrow-u-up-left tool-next-32=caret-right
    tool-prev-32=caret-left
  `,
  E8DD: `
    icon-tool-dictation-16=headphones tool-4line-32=notebook tool-fx-32=function tool-geometry-32=compass-tool
  `,
  E8E2: 'tool-mathboard-32=math-operations',
  E8E4: 'tool-pinyin-32=text-aa',
  E8E6: 'tool-poetry-32=scroll',
  E8E8: 'tool-shape-32=shapes tool-timer-32=timer',
  E8EB: `
    icon_word-card=cardholder tool-hanzi-32=translate tool-no-book-experiment-32=atom
    tool-lessionvideo-32=film-slate
  `,
  E986: 'ic_tool_text_normal-32=text-t ic_tool_text_selected-32=!text-t',
  E98C: 'ic_tool_size_selected=!resize',
  E991: 'tool-topic-32=tree-structure',
  E9E4: 'piano_clear=eraser piano_volume_off=speaker-slash',
  E9E7: 'piano_volume=speaker-high piano_score=music-notes-simple',
  EA07: 'big_title=text-h-one small_title=text-h-two',
  F02A: 'reply=arrow-bend-up-left',
  F0C8: 'blank=square menu=list',
  F0DC: 'sort=caret-up-down sort-down=!caret-down',
  F0EC: 'exchange=arrows-left-right',
  F0FE: 'plus-squared=!plus-square',
  F102: 'angle-double-up=caret-double-up',
  F10C: 'circle-empty=circle',
  F111: 'circle=!circle',
  F12D: 'eraser-1=!eraser',
  F146: 'minus-squared=!minus-square',
  F15C: 'doc-text-inv=!file-text',
  F1DE: 'sliders=sliders-horizontal',
  F1E2: 'bomb=bomb',
  F24D: 'clone=copy-simple',
}
