import paper from 'paper'

// Geometry is worked out in a project that nobody sees. Its items belong to whoever makes them, not to the project,
// so that they vanish with their last use.
paper.setup(new paper.Size(1, 1))
paper.settings.insertItems = false
// The hidden view would follow every move of the pointer, and look for its canvas at every key.
Object.assign(paper.view, { _handleMouseEvent() {}, isVisible: () => false })

export default paper
